import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import { CachedLists } from '@/offline/cachedLists';
import type { CountedFloor, WindowFloor } from '../Records/windowRows';
import { firstRow, rowsOf } from '../replies';
import { WindowReportService } from '../Trades/windowReportService';
import { linesWithChange } from './paneChanges';

/** What the pane screens edit from, with the writes that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class PaneLists {
  private readonly service = inject(WindowReportService);
  private readonly lists = inject(CachedLists);

  private readonly lines = this.lists.follow(this.service.getFloorServiceTypesForBid, {
    tables: [tableOf(this.service.getFloorServiceTypesForBid.call({ reportId: '' }).url)],
    apply: (lines, change) => linesWithChange(rowsOf(lines), change),
  });
  private readonly record = this.lists.follow(this.service.getReportById, {
    tables: [tableOf(this.service.getReportById.call({ id: '' }).url)],
    apply: (bids, { kind, target, fields }, { id }) =>
      kind === 'save' && target === id ? rowsOf(bids).map((bid) => ({ ...bid, ...fields })) : bids,
    concerns: ({ kind, target }) => (kind === 'save' ? { id: target } : 'none'),
  });

  /** A bid's floors never change, so a caller that has them passes them in. */
  async getFloors(reportId: string, known?: readonly WindowFloor[] | null): Promise<CountedFloor[]> {
    const [floors, lines] = await Promise.all([
      known ?? this.service.getFloors({ reportId }),
      this.lines({ reportId }),
    ]);
    const byType = rowsOf(lines).toSorted((a, b) => Number(a.windowtype_id) - Number(b.windowtype_id));
    return rowsOf(floors).map((floor) => ({
      ...floor,
      options: byType.filter((line) => line.report_floor_id === floor.id),
    }));
  }

  async getNotes(id: string): Promise<string> {
    return firstRow(await this.record({ id }))?.notes ?? '';
  }
}
