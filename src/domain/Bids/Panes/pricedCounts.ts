import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import { resultOf, type SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { CachedLists } from '@/offline/cachedLists';
import type { CountedFloor, PaneLine, WindowFloor } from '../Records/windowRows';
import { WindowReportService } from '../Trades/windowReportService';
import { countedKinds, hasCount, recountedKinds, type CountedKind } from '../Worksheets/floorCounts';
import { PaneLists } from './paneLists';
import { linesOf } from './paneRules';

/**
 * A floor keeps the counts that its price was saved with. One no longer holds once its panes are counted anew, and the
 * price would stay as it is.
 */
@Injectable({ providedIn: 'root' })
export class PricedCounts {
  private readonly lists = inject(PaneLists);
  private readonly service = inject(WindowReportService);
  private readonly network = inject(NetworkService);
  private readonly changes = inject(CachedLists);

  /**
   * `line` gives a new one, or names a stored one with what changes of it. It is asked once the floors have been read, since
   * the user may count on until then.
   */
  whileCounting<R extends SaveResult>(
    report_id: string,
    line: () => Partial<PaneLine>,
    write: () => Promise<R>,
  ) {
    return this.whileEmptying(report_id, write, (floor, lines) => recountedKinds(floor, lines, line()));
  }

  /** For a floor that is counted from the start again. */
  whileRemoving<R extends SaveResult>(
    report_id: string,
    floorIds: readonly string[],
    write: () => Promise<R>,
  ) {
    return this.whileEmptying(report_id, write, ({ id }) => (floorIds.includes(id) ? countedKinds : []));
  }

  /** Empties them first: should the app stop in between, the floor takes its counts from the panes as they are. */
  private async whileEmptying<R extends SaveResult>(
    report_id: string,
    write: () => Promise<R>,
    kindsOn: (floor: CountedFloor, lines: readonly PaneLine[]) => readonly CountedKind[],
  ): Promise<R | SaveResult<never>> {
    const stored = await resultOf(() => this.lists.getPricedFloors(report_id));
    if (stored.outcome === 'failed') return stored;
    // Without a signal, a price that waits or a colleague's may get there before these panes.
    const emptied = this.network.isOfflineApp() && (await this.emptiedLast());
    const isPriced = (floor: WindowFloor, kind: CountedKind) =>
      hasCount(floor, kind) || (emptied && !emptied.some((row) => row.id === floor.id && row[kind] === null));
    const lines = linesOf(stored.data);
    const floors = stored.data.flatMap((floor) => {
      const kinds = kindsOn(floor, lines).filter((kind) => isPriced(floor, kind));
      return kinds.length ? { id: floor.id, ...Object.fromEntries(kinds.map((kind) => [kind, null])) } : [];
    });
    if (floors.length) {
      const result = await this.service.updateFloors({ report_id, floors }, { shown: {} });
      if (result.outcome === 'failed') return result;
    }
    return write();
  }

  /** What the queue empties after its last price. What is counted now is sent after that. */
  private async emptiedLast(): Promise<WindowFloor[]> {
    const table = tableOf(this.service.getFloors.call({ reportId: '' }).url);
    const waiting = (await this.changes.waitingIn([table])).map(
      ({ fields }) => (fields['floors'] ?? []) as WindowFloor[],
    );
    const isPrice = (rows: WindowFloor[]) =>
      !rows.length || rows.some((row) => !countedKinds.some((kind) => row[kind] === null));
    return waiting.slice(waiting.findLastIndex(isPrice) + 1).flat();
  }
}
