import { inject, Injectable } from '@angular/core';
import { resultOf, type SaveResult } from '@/common/Requests/saveResult';
import { WindowReportService } from '../Trades/windowReportService';
import { countedKinds, hasCounts } from '../Worksheets/floorCounts';
import { PaneLists } from './paneLists';

const noCounts = Object.fromEntries(countedKinds.map((kind) => [kind, null]));

/**
 * A floor keeps the counts that its price was saved with. They no longer hold once its panes are counted anew, and the
 * price would stay as it is.
 */
@Injectable({ providedIn: 'root' })
export class PricedCounts {
  private readonly lists = inject(PaneLists);
  private readonly service = inject(WindowReportService);

  /** Empties them first: should the app stop in between, the floor takes its counts from the panes as they are. */
  async whileCounting<R extends SaveResult>(
    report_id: string,
    floorIds: readonly string[],
    write: () => Promise<R>,
  ): Promise<R | SaveResult<never>> {
    const stored = await resultOf(() => this.lists.getPricedFloors(report_id));
    if (stored.outcome === 'failed') return stored;
    const priced = stored.data.filter((floor) => floorIds.includes(floor.id) && hasCounts(floor));
    if (priced.length) {
      const floors = priced.map(({ id }) => ({ id, ...noCounts }));
      const result = await this.service.updateFloors({ report_id, floors }, { shown: {} });
      if (result.outcome === 'failed') return result;
    }
    return write();
  }
}
