import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import { tableOf } from '@/common/Requests/changeKind';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import type { GutterLine, ProposalFloor } from '../Records/priceRows';
import { rowsOf } from '../replies';
import { WindowReportService } from '../Trades/windowReportService';
import { actionOf } from './worksheetChanges';

export const isSameProposalFloor = (a: ProposalFloor, b: ProposalFloor): boolean =>
  sameText(a.floor, b.floor) && sameText(a.cleaningtype_id, b.cleaningtype_id);
export const isSameGutter = (a: GutterLine, b: GutterLine): boolean => sameText(a.floor, b.floor);

/** What the price of a window bid is edited from, with the saves that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class WindowLists {
  private readonly service = inject(WindowReportService);
  private readonly lists = inject(CachedLists);

  readonly getProposalFloors = this.lists.follow(this.service.getProposalFloors, {
    tables: [tableOf(this.service.getProposalFloors.call({ bidId: '' }).url)],
    apply: (floors, change, { bidId }) =>
      withSaved(
        rowsOf(floors),
        savedIn(change, 'updateProposalFloors', 'floors', bidId),
        isSameProposalFloor,
      ),
  });

  readonly getGutters = this.lists.follow(this.service.getGutterInfo, {
    tables: [tableOf(this.service.getGutterInfo.call({ reportId: '' }).url)],
    apply: (gutters, change, { reportId }) =>
      withSaved(rowsOf(gutters), savedIn(change, 'updateGutterInfo', 'gutters', reportId), isSameGutter),
  });
}

function savedIn<T>(change: Change, action: string, member: string, bidId: string): T[] | undefined {
  const { report_id, [member]: rows } = change.fields;
  return actionOf(change) === action && sameText(report_id as string, bidId) ? (rows as T[]) : undefined;
}

/** A save holds the rows that were changed, and the new ones, which get their ids from the server. */
function withSaved<T extends object>(
  rows: T[],
  saved: readonly T[] | undefined,
  isSame: (a: T, b: T) => boolean,
): T[] {
  if (!saved) return rows;
  const added = saved.filter((row) => !rows.some((stored) => isSame(stored, row)));
  return [...rows.map((row) => ({ ...row, ...saved.find((each) => isSame(each, row)) })), ...added];
}
