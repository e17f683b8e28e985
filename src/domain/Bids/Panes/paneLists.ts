/*
 * Supplies the pane screens with a bid's floors, the lines counted on them and its notes. Three
 * reads are followed through CachedLists, each with the tables whose writes concern it and an
 * apply function that lays such a write over the answer. The public methods read these lists, and
 * withLines joins the lines to their floors.
 */
import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import { CachedLists } from '@/offline/cachedLists';
import type { CountedFloor, PaneLine, WindowFloor } from '../Records/windowRows';
import { firstRow, rowsOf } from '../replies';
import { WindowReportService } from '../Trades/windowReportService';
import { withLines } from '../Worksheets/floorCounts';
import { rowsWithChange } from '../Worksheets/worksheetChanges';
import { linesWithChange, newLineOf } from './paneChanges';

/** What the pane screens edit from, with the writes that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class PaneLists {
  private readonly service = inject(WindowReportService);
  private readonly lists = inject(CachedLists);

  /**
   * Fields are set from top to bottom, so the service must stand above this one and the tables
   * above the lists that use them.
   */
  private readonly lineTable = tableOf(this.service.getFloorServiceTypesForBid.call({ reportId: '' }).url);
  private readonly floorTable = tableOf(this.service.getFloors.call({ reportId: '' }).url);

  private readonly lines = this.lists.follow(this.service.getFloorServiceTypesForBid, {
    tables: [this.lineTable],
    apply: (lines, change) => linesWithChange(rowsOf(lines), change),
    // The fields of a new line name its floor but not its bid, so the bid comes from what was
    // asked along with the write.
    onlyIn: (change) => (newLineOf(change) ? (change.asked as { reportId: string } | undefined) : undefined),
    // Later counts and deletions find a line by its id, which a new one doesn't have yet.
    lacksId: (change) => !!newLineOf(change),
  });
  private readonly floors = this.lists.follow(this.service.getFloors, {
    tables: [this.floorTable],
    apply: (floors, change) => rowsWithChange(rowsOf(floors), change, 'updateFloors', 'floors'),
  });
  private readonly record = this.lists.follow(this.service.getReportById, {
    tables: [tableOf(this.service.getReportById.call({ id: '' }).url)],
    // A save with target '5' touches only the answer that was read for id '5'.
    apply: (bids, { kind, target, fields }, { id }) =>
      kind === 'save' && target === id ? rowsOf(bids).map((bid) => ({ ...bid, ...fields })) : bids,
  });

  /** A bid's floors never change but for their price, so a caller that has them passes them in. */
  async getFloors(reportId: string, known?: readonly WindowFloor[] | null): Promise<CountedFloor[]> {
    // Null and undefined both lead to a read, while an empty list counts as known.
    const [floors, lines] = await Promise.all([
      known ?? this.service.getFloors({ reportId }),
      this.readLines(reportId),
    ]);
    return withLines(rowsOf(floors), lines);
  }

  /** With the counts and prices of their last price, as far as no pane was counted since. */
  async getPricedFloors(reportId: string): Promise<CountedFloor[]> {
    // Reads the followed floors, so the updateFloors writes are laid over them, unlike in
    // getFloors.
    const [floors, lines] = await Promise.all([this.floors({ reportId }), this.readLines(reportId)]);
    return withLines(rowsOf(floors), lines);
  }

  async getNotes(id: string): Promise<string> {
    return firstRow(await this.record({ id }))?.notes ?? '';
  }

  private async readLines(reportId: string): Promise<PaneLine[]> {
    const lines = rowsOf(await this.lines({ reportId }));
    // Compared as numbers, so type 9 comes before 10. The sort makes a new array and leaves the
    // one it was given in its order.
    return lines.toSorted((a, b) => Number(a.windowtype_id) - Number(b.windowtype_id));
  }
}
