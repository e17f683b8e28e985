import { tableOf } from '@/common/Requests/changeKind';
import { recordsOf } from '@/common/Requests/subject';
import type { NewRequest } from './requestQueue';
import { toCall } from './requestRow';

/** The records whose values some changes set. */
export class ChangedRecords {
  private readonly records = new Set<string>();
  private readonly urls = new Set<string>();
  private readonly tables = new Set<string>();

  constructor(...rows: NewRequest[]) {
    rows.forEach((row) => this.add(row));
  }

  add(row: NewRequest): void {
    this.tables.add(tableOf(row.url));
    this.urls.add(row.url);
    for (const record of recordsOf(toCall(row))) this.records.add(record);
  }

  /** Whether there is any change of that table, also one that adds a record. */
  hasTableOf({ url }: NewRequest): boolean {
    return this.tables.has(tableOf(url));
  }

  /** Whether the row sets values of one of them too. What adds a record does so only if its action is named. */
  has(row: NewRequest): boolean {
    if (!this.urls.size) return false;
    const records = recordsOf(toCall(row));
    return this.records.has(row.url) || records.some((url) => this.records.has(url) || this.urls.has(url));
  }
}
