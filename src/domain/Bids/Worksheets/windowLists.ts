/*
 * Follows two reads of a window bid, its proposal floors and its gutters, and lays waiting saves
 * over the rows that were loaded. For a change, savedIn takes out the rows if it is the right
 * action for the same bid, and withSaved merges them by key.
 */
import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import { tableOf } from '@/common/Requests/changeKind';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { rowsOf } from '../replies';
import { WindowReportService } from '../Trades/windowReportService';
import { gutterKey, proposalFloorKey } from './newWindowRows';
import { actionOf } from './worksheetChanges';

/** What the price of a window bid is edited from, with the saves that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class WindowLists {
  private readonly service = inject(WindowReportService);
  private readonly lists = inject(CachedLists);

  readonly getProposalFloors = this.lists.follow(this.service.getProposalFloors, {
    tables: [tableOf(this.service.getProposalFloors.call({ bidId: '' }).url)],
    apply: (floors, change, { bidId }) =>
      withSaved(rowsOf(floors), savedIn(change, 'updateProposalFloors', 'floors', bidId), proposalFloorKey),
  });

  readonly getGutters = this.lists.follow(this.service.getGutterInfo, {
    tables: [tableOf(this.service.getGutterInfo.call({ reportId: '' }).url)],
    apply: (gutters, change, { reportId }) =>
      withSaved(rowsOf(gutters), savedIn(change, 'updateGutterInfo', 'gutters', reportId), gutterKey),
  });
}

/**
 * Undefined means that the change is not about this list, and withSaved then returns the rows
 * untouched.
 */
function savedIn<T>(change: Change, action: string, member: string, bidId: string): T[] | undefined {
  const { report_id, [member]: rows } = change.fields;
  return actionOf(change) === action && sameText(report_id as string, bidId) ? (rows as T[]) : undefined;
}

/** A save holds the rows that were changed, and the new ones, which get their ids from the server. */
function withSaved<T extends object>(
  rows: T[],
  saved: readonly T[] | undefined,
  keyOf: (row: T) => string,
): T[] {
  if (!saved) return rows;
  const known = new Set(rows.map(keyOf));
  // Rows are matched by floor, or by floor and cleaning type as in "2-1", because new ones have no
  // id yet. A row added by one save is thus found by the next instead of being added twice.
  const byKey = new Map(saved.map((row) => [keyOf(row), row]));
  const added = saved.filter((row) => !known.has(keyOf(row)));
  return [...rows.map((row) => ({ ...row, ...byKey.get(keyOf(row)) })), ...added];
}
