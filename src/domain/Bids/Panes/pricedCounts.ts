import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import { resultOf, type SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { CachedLists } from '@/offline/cachedLists';
import type { WindowFloor } from '../Records/windowRows';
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
  private readonly network = inject(NetworkService);
  private readonly changes = inject(CachedLists);

  /** Empties them first: should the app stop in between, the floor takes its counts from the panes as they are. */
  async whileCounting<R extends SaveResult>(
    report_id: string,
    floorIds: readonly string[],
    write: () => Promise<R>,
  ): Promise<R | SaveResult<never>> {
    const stored = await resultOf(() => this.lists.getPricedFloors(report_id));
    if (stored.outcome === 'failed') return stored;
    // Without a signal, a price that waits or a colleague's may get there before these panes.
    const emptied = this.network.isOfflineApp() && (await this.emptiedLast());
    const isPriced = (floor: WindowFloor) => hasCounts(floor) || (emptied && !emptied.includes(floor.id));
    const priced = stored.data.filter((floor) => floorIds.includes(floor.id) && isPriced(floor));
    if (priced.length) {
      const floors = priced.map(({ id }) => ({ id, ...noCounts }));
      const result = await this.service.updateFloors({ report_id, floors }, { shown: {} });
      if (result.outcome === 'failed') return result;
    }
    return write();
  }

  /** The floors that the queue empties last. What is counted on them now is sent right after that. */
  private async emptiedLast(): Promise<string[]> {
    const table = tableOf(this.service.getFloors.call({ reportId: '' }).url);
    const last = (await this.changes.waitingIn([table])).at(-1);
    const floors = (last?.fields['floors'] ?? []) as WindowFloor[];
    return floors.filter(({ standard }) => standard === null).map(({ id }) => id);
  }
}
