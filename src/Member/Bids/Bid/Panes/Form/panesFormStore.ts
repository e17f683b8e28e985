import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PaneLists } from '@/domain/Bids/Panes/paneLists';
import { countOf, hasCounts, linesOf, missingLines, newLineKey } from '@/domain/Bids/Panes/paneRules';
import { PricedCounts } from '@/domain/Bids/Panes/pricedCounts';
import type { CountedFloor, PaneCountField, PaneLine, WindowFloor } from '@/domain/Bids/Records/windowRows';
import { WindowReportService } from '@/domain/Bids/Trades/windowReportService';
import { BidShell } from '../../bidShell';
import { afterSync } from '../../Measuring/afterSync';
import { CountSaves } from '../../Measuring/countSaves';
import { WriteBatch } from '../../Measuring/writeBatch';

/** The lines that the plus-minus form counts on, and the bid's notes. Provided by its screen. */
@Injectable()
export class PanesFormStore {
  private readonly shell = inject(BidShell);
  private readonly lists = inject(PaneLists);
  private readonly service = inject(WindowReportService);
  private readonly countSaves = inject(CountSaves);
  private readonly pricedCounts = inject(PricedCounts);
  /** Both are null after a reload of the page. */
  private readonly params = { ...inject(UIRouterGlobals).params } as {
    floors?: WindowFloor[] | null;
    hasPaneInfo?: boolean | null;
  };

  readonly bidId = this.shell.bid().id;
  readonly floors = new PageLoad(() => this.countSaves.read(() => this.load()));
  readonly notes = new PageLoad(() => this.readNotes());

  private readonly pending = signal(0);
  readonly isBusy = computed(() => this.pending() > 0);

  private readonly batch = new WriteBatch();
  /** Kept for a second attempt, when a floor may have some of its three lines. */
  private emptyLines?: PaneLine[];
  private isGone = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isGone = true));
    // A tap stores the count on show, and one more or less. The first load may be making the lines, and would do so twice.
    afterSync(() => {
      if (this.floors.value()) void this.floors.readAgain();
    });
  }

  async updateCount(id: string, field: PaneCountField, step: 1 | -1): Promise<void> {
    // Not the line of the tapped row: a second tap may come before the first is painted.
    const line = linesOf(this.floors.value()!).find((each) => each.id === id)!;
    const from = countOf(line, field);
    this.pending.update((count) => count + 1);
    await this.countSaves.save(`pane ${id} ${field}`, {
      from,
      to: Math.max(0, from + step),
      show: (value) => this.showCount(id, field, value),
      write: (newest) =>
        this.pricedCounts.whileCounting(
          this.bidId,
          () => ({ id, [field]: newest() }),
          () => this.service.saveCount({ id, field, value: newest() }),
        ),
    });
    this.pending.update((count) => count - 1);
  }

  private showCount(id: string, field: PaneCountField, value: number): void {
    const counted = (line: PaneLine) => (line.id === id ? { ...line, [field]: value } : line);
    this.floors.value.update((floors) =>
      floors?.map((floor) => ({ ...floor, options: floor.options.map(counted) })),
    );
  }

  /** The lines are read anew, since those in the parameters lack the taps before a visit to the notes. */
  private async load(): Promise<CountedFloor[]> {
    const floors = await this.lists.getFloors(this.bidId, this.params.floors);
    const hasPaneInfo = this.params.hasPaneInfo ?? linesOf(floors).some(hasCounts);
    this.emptyLines ??= hasPaneInfo ? [] : missingLines(floors);
    // The next visit may have found none either, and would make them too.
    if (!this.emptyLines.length || this.isGone) return floors;
    await this.countSaves.follow(this.saveNewPanes(this.emptyLines));
    return this.lists.getFloors(this.bidId, floors);
  }

  private async saveNewPanes(lines: PaneLine[]): Promise<void> {
    const result = await this.batch.send(
      lines.map((paneInfo) => ({
        key: newLineKey(paneInfo),
        send: () => this.service.savePaneCount({ paneInfo }, { shown: {}, asked: { reportId: this.bidId } }),
      })),
    );
    if (result.outcome === 'failed') throw result.failure;
  }

  private async readNotes(): Promise<string> {
    const notes = await this.lists.getNotes(this.bidId);
    // Other screens save the shell's whole record, which would bring the old notes back.
    this.shell.update({ notes });
    return notes;
  }
}
