/*
 * Shows one place on a map with lines of text about it, and can print both. The parameters hold
 * either a timesheet, whose stored coordinates are used as they are, or a building, whose address
 * is looked up through Places. The fields build on each other from top to bottom: parameters,
 * timesheet, lines, then the map's load.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { firstValueFrom } from 'rxjs';
import { Places } from '@/common/Places/places';
import { Icon } from '@/common/Widgets/icon/icon';
import { SvMap } from '@/common/Widgets/map/map';
import type { MapContents } from '@/common/Widgets/map/mapContents';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { DialogHandle } from '../dialogHandle';
import { DIALOG_DATA } from '../dialogOpener';
import { DialogTitle } from '../dialogTitle/dialogTitle';
import {
  directionOf,
  linesOfBuilding,
  linesOfTimesheet,
  type MapParameters,
  type MapTimesheet,
  phoneCheckInPlace,
} from './mapParameters';
import { printMap } from './printMap';

/** A building on the map, found by its address, or the place of a check-in. Open it with `ModalService`. */
@Component({
  selector: 'sv-map-modal',
  templateUrl: './mapModal.html',
  styleUrl: './mapModal.scss',
  imports: [DialogTitle, Icon, MatButton, PageState, SvMap],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MapModalController {
  protected readonly handle = inject<DialogHandle>(DialogHandle);
  private readonly places = inject(Places);
  private readonly parameters = inject<MapParameters>(DIALOG_DATA);

  protected readonly timesheet = 'timesheet' in this.parameters ? this.parameters.timesheet : undefined;
  protected readonly lines = this.timesheet ? linesOfTimesheet(this.timesheet) : this.buildingLines();
  protected readonly phonePlace = this.timesheet && phoneCheckInPlace(this.timesheet);
  /**
   * A timesheet without coordinates counts as a check-in by phone; a building never does.
   */
  protected readonly isByPhone = !!this.timesheet && !positionOf(this.timesheet);

  /** Empty when there is no such place. */
  protected readonly map = new PageLoad<MapContents[]>(async () => {
    const { timesheet, lines } = this;
    if (timesheet) {
      const position = positionOf(timesheet);
      // An accuracy that is missing, zero or not a number becomes undefined.
      const accuracy = Number(timesheet.accuracy) || undefined;
      return position ? [{ position, accuracy, label: [directionOf(timesheet)] }] : [];
    }
    // The first line stays out of the search but is still part of the label.
    const position = await firstValueFrom(this.places.find(lines.slice(1).join(' ')));
    return position ? [{ position, label: lines }] : [];
  });
  /**
   * Undefined until the load has a value, and also when it found no place.
   */
  protected readonly contents = computed(() => this.map.value()?.[0]);

  protected print({ position }: MapContents): void {
    void printMap(position, this.lines);
  }

  private buildingLines(): string[] {
    return 'building' in this.parameters ? linesOfBuilding(this.parameters.building) : [];
  }
}

/**
 * Both coordinates are needed: "44.9" and "-123" give { lat: 44.9, lng: -123 }, while one missing
 * or empty gives undefined. Being a constant, it exists only once the module has run, which is
 * before a dialog is created.
 */
const positionOf = ({ lat, long }: MapTimesheet) =>
  lat && long ? { lat: Number(lat), lng: Number(long) } : undefined;
