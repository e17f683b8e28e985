/*
 * Saves an area's frequency, its difficulty and the Day Porter's hours, each by its own method
 * through ScreenSave. What is shown derives from the shared AreaOptions, so a save that updates
 * the shared data also moves the drop-downs and the hours field. For a Day Porter the frequency
 * and the hours both feed a price: its figures are read first and saved with the new visits or
 * hours, which is why those two saves check the connection beforehand.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { Field } from '@/common/Widgets/field/field';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { areaTableOf } from '@/domain/Bids/Areas/bidAreas';
import { DayPorterHours } from '@/domain/Bids/Areas/dayPorterHours';
import { fitInDay, hoursText, tooManyHours } from '@/domain/Bids/Areas/dayPorterRules';
import type { BuildingFrequency } from '@/domain/Bids/Trades/buildingFrequencyService';
import { BidShell } from '../../bidShell';
import { hasAll } from '../hasAll';
import { difficulties, type Difficulty } from '../taskRules';
import { AreaOptions } from '../View/areaOptions';
import { whenTaken } from '../whenTaken';

/** A janitorial area's frequency and difficulty, and the Day Porter's hours. The drop-downs show what is stored. */
@Component({
  selector: 'sv-options-jan-other',
  templateUrl: './optionsJanOther.html',
  styles: '.svForm { grid-template-columns: minmax(0, 1fr); }',
  imports: [DecimalInput, Field, FilterSelect, FormsModule, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsJanOtherController {
  protected readonly options = inject(AreaOptions);
  private readonly shell = inject(BidShell);
  private readonly areas = inject(AreaService);
  private readonly tasks = inject(AreaTaskService);
  private readonly porterHours = inject(DayPorterHours);
  private readonly saving = inject(ScreenSave);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);

  protected readonly area = this.options.area;
  protected readonly difficulties = difficulties;
  protected readonly frequency = computed(() => {
    const data = this.options.data();
    return data?.otherFrequencies.find(({ bfrequencyid }) => sameText(bfrequencyid, data.frequencyId));
  });
  /**
   * Read from load.value and not from data, which is undefined for an area without measurements.
   * Before anything has loaded it is an empty text.
   */
  private readonly storedHours = computed(() => this.options.load.value()?.dayPorterHrs ?? '');
  /**
   * Holds what the user types, and falls back to the stored hours whenever those change.
   */
  protected readonly hours = linkedSignal(this.storedHours);

  constructor() {
    this.options.setMenu();
    // Both sides go through hoursText, so the same hours typed in another form don't count as a
    // change if it turns them into the same text.
    inject(CheckChangesService).follow(() => hoursText(this.hours()) !== hoursText(this.storedHours()));
  }

  protected saveFrequency({ bfrequencyid, bfrequency: visits }: BuildingFrequency): Promise<void> {
    const isDayPorter = this.area.kind === 'dayPorter';
    return this.saving.run({
      // The Day Porter's work is worked into a figure that only the server has.
      check: () => !isDayPorter || this.online.onlineOrNotice(),
      write: async () => {
        // Read before the frequency is written: if this rejects, nothing has been sent yet. Other
        // kinds of area have no price and stop after the frequency.
        const price = isDayPorter ? await this.porterHours.readPriceHours(this.shell.bid()) : undefined;
        const result = await this.writeFrequency(bfrequencyid);
        // The frequencies of the area's tasks have changed with it, also when only a part went through.
        await (result.outcome === 'queued' ? this.options.updateNotice() : this.options.load.reload());
        // After a failed frequency the price must not be saved with the new visits.
        if (!price || result.outcome === 'failed') return result;
        return this.porterHours.save(price, { visits });
      },
      failureText: 'Failed to update Frequency',
    });
  }

  protected saveDifficulty(difficulty: Difficulty): Promise<void> {
    return this.saving.run({
      write: () => this.tasks.updateAreaDifficulty({ density: difficulty.value, areaid: this.area.id }),
      update: () => this.options.update({ difficulty }),
      failureText: 'Failed to update Difficulty',
    });
  }

  protected saveDayPorterHrs(): Promise<void> {
    // Taken once, so the check, the write and the update all use the same text even if the user
    // types on meanwhile.
    const hours = hoursText(this.hours());
    return this.saving.run({
      // The limit of a day comes first; when hasAll says no, the connection isn't asked about.
      check: () => hasAll(this.modals, { [tooManyHours]: fitInDay(hours) }) && this.online.onlineOrNotice(),
      write: async () => {
        const price = await this.porterHours.readPriceHours(this.shell.bid());
        return this.porterHours.save(price, { hours });
      },
      update: () => {
        // The hours are kept both in the bid and in the area's data. The second update changes
        // storedHours, which also resets the field and ends the unsaved change.
        this.shell.update({ dayPorterHrs: hours });
        this.options.update({ dayPorterHrs: hours });
      },
      failureText: 'Failed to save Day Porter',
    });
  }

  private writeFrequency(frequencyId: string): Promise<SaveResult> {
    const { id, bidId: reportId, kind, areaInfo } = this.area;
    const table = areaTableOf(this.shell.trade);
    // Resets the frequencies of the area's tasks and of its items' tasks, and sets the area's own,
    // all at once. A stairwell needs a fourth write. Since none waits for another, some may go
    // through while others fail.
    return together([
      this.tasks.resetUserFreq({ table: 'Users_taskstoarea', user_areaid: id }),
      this.tasks.resetUserFreq({ table: 'Users_taskstoitems', userAreaId: id }),
      whenTaken(this.tasks.updateFrequency({ ...table, id, frequencyid: frequencyId, reportId }), () => {
        // In place: the way back from an add screen brings this row again, and a new one would restart the view.
        areaInfo.frequency__id = frequencyId;
        // Makes the frequency computed above pick the new row. It hangs on the area's own write
        // alone, not on the resets.
        this.options.update({ frequencyId });
      }),
      ...(kind === 'stairwells'
        ? [this.areas.saveStairFrequency({ reportId, frequencyId, areaid: id })]
        : []),
    ]);
  }
}
