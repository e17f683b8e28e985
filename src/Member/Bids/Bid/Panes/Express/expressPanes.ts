/*
 * Builds an empty grid of window types for the bid's floors, takes the typed counts and saves the
 * lines that have any. `floors` holds the grid as the single state: `setCount` replaces lines in
 * it, and `entries` is derived from it for saving. `ExpressFrame` runs the save, with one write
 * for each line.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import {
  hasCounts,
  linesOf,
  newLineKey,
  noCounts,
  paneCounts,
  windowTypes,
} from '@/domain/Bids/Panes/paneRules';
import { PricedCounts } from '@/domain/Bids/Panes/pricedCounts';
import type { CountedFloor, PaneCountField, PaneLine } from '@/domain/Bids/Records/windowRows';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { rowsOf } from '@/domain/Bids/replies';
import { WindowReportService } from '@/domain/Bids/Trades/windowReportService';
import { BidShell } from '../../bidShell';
import { ExpressFrame } from '../../Express/expressFrame';
import { PaneTotals } from '../paneTotals';

/**
 * Both the choice and the order of the floors in the grid. A floor of another name is left out.
 */
const floorNames = ['1st', '2nd'];
const pauseAfterSave = 3000;

/** A grid for the counts of both floors, which are saved in one go as new lines. */
@Component({
  selector: 'sv-express-panes',
  templateUrl: './expressPanes.html',
  styleUrl: './expressPanes.scss',
  imports: [FormsModule, HelpButton, IntInput, MatButton, PageState, PaneTotals],
  providers: [ExpressFrame],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExpressPanesController {
  protected readonly express = inject(ExpressFrame);
  private readonly service = inject(WindowReportService);
  private readonly pricedCounts = inject(PricedCounts);
  private readonly bidId = inject(BidShell).bid().id;

  protected readonly floors = new PageLoad(() => this.init());
  protected readonly entries = computed(() => linesOf(this.floors.value() ?? []));
  /**
   * The count fields in two blocks: the first two, then the rest.
   */
  protected readonly blocks = [paneCounts.slice(0, 2), paneCounts.slice(2)];
  protected readonly keyOf = newLineKey;

  constructor() {
    this.express.showHeader(() => this.save());
  }

  /**
   * Finds the line by its key, as new lines have no id yet. Floors and lines are copied and not
   * changed in place, so that the signal notices and `entries` is computed anew.
   */
  protected setCount(entry: PaneLine, field: PaneCountField, value: Numeric): void {
    const typed = (each: PaneLine) =>
      newLineKey(each) === newLineKey(entry) ? { ...each, [field]: value } : each;
    this.floors.value.update((floors) =>
      floors?.map((floor) => ({ ...floor, options: floor.options.map(typed) })),
    );
  }

  protected save(): Promise<void> {
    return this.express.enter({
      // Before the floors have loaded, `entries` is empty and a save would seem to succeed without
      // writing anything.
      check: () => this.floors.state() === 'filled',
      failureText: 'Not all counts could be saved. Please try again.',
      // Lines without counts are skipped. The key names a line by its content and not its
      // position, so it stays the same if a repeated save has more lines than the first.
      writes: () =>
        this.entries()
          .filter(hasCounts)
          .map((paneInfo) => ({
            key: newLineKey(paneInfo),
            send: () =>
              this.pricedCounts.whileCounting(
                this.bidId,
                () => paneInfo,
                () =>
                  this.service.savePaneCount({ paneInfo }, { shown: {}, asked: { reportId: this.bidId } }),
              ),
          })),
      // Holds up the end of the save for 3 seconds after writing.
      afterWrite: () => new Promise((resolve) => setTimeout(resolve, pauseAfterSave)),
    });
  }

  private async init(): Promise<CountedFloor[]> {
    const floors = rowsOf(await this.service.getFloors({ reportId: this.bidId }));
    // Goes by the names and not by the answer, so "1st" comes first however the server sorts. A
    // floor that the bid lacks gives an empty list, which `flatMap` drops: with "1st" alone the
    // grid has one floor.
    return floorNames
      .flatMap((name) => floors.find((floor) => floor.floorName === name) ?? [])
      .map((floor) => ({
        ...floor,
        options: windowTypes.map(({ id, title }) => ({
          name: title,
          windowtype_id: Number(id),
          report_floor_id: floor.id,
          ...noCounts,
        })),
      }));
  }
}
