import { inject, InjectionToken } from '@angular/core';
import { sameText } from '@/common/Utils/sameText';
import { idFieldOf } from '@/wiring/idField';
import { api } from '@/wiring/settings';
import { RequestFailure } from './requestFailure';
import type { SaveResult } from './saveResult';
import { ServerActions, type ReadAction } from './serverActions';
import type { LiveOptions, ServerCall } from './serverClient';

export type { LiveAction, ReadAction, WriteAction } from './serverActions';

export type Id = string | number;

/** Has the reads of a table's own records show what their user has saved and deleted there. */
export interface RecordReads {
  followRecord<T>(read: ReadAction<Id, T>, table: string): ReadAction<Id, T>;
  followList<A, T>(read: ReadAction<A, T[]>, table: string): ReadAction<A, T[]>;
}

/** The offline engine provides it. Without that, a read shows what the server answers. */
export const RECORD_READS = new InjectionToken<RecordReads>('RECORD_READS', {
  factory: () => ({ followRecord: (read) => read, followList: (read) => read }),
});

/**
 * One table of the server: its address, the fields of its record as they travel, its named actions.
 * `resource.test.ts` shows one.
 */
export abstract class Resource<T extends object> extends ServerActions {
  private readonly reads = inject(RECORD_READS);
  protected readonly address: string;
  /** Shows the user's saves, also those that wait. */
  readonly get: ReadAction<Id, T>;

  protected constructor(
    private readonly tablePath: string,
    private readonly fields: readonly (keyof T & string)[],
  ) {
    super();
    this.address = `${api}/${tablePath}`;
    this.get = this.reads.followRecord(
      this.readBy<Id, T>((id) => ({ method: 'GET', url: this.addressOf(id) })),
      this.address,
    );
  }

  /** The record as it travels: its known fields only, in their order. */
  createFrom(record: Partial<T>): Partial<T> {
    const known = this.fields.filter((field) => record[field] !== undefined);
    return Object.fromEntries(known.map((field) => [field, record[field]])) as Partial<T>;
  }

  /** For a table whose reply names the new record. */
  create(record: Partial<T>): Promise<SaveResult<T>> {
    return this.server.write({ ...this.createOf(record), needsId: true });
  }

  /** For one whose reply may hold anything. */
  add(record: Partial<T>): Promise<SaveResult> {
    return this.server.write(this.createOf(record));
  }

  /** Changes the fields given; the others keep their values. With `recordName` a notice can name the record. */
  save(id: Id, record: Partial<T>, recordName?: string): Promise<SaveResult<T>> {
    return this.server.write({ ...this.saveOf(id, record), recordName });
  }

  remove(id: Id): Promise<SaveResult> {
    return this.server.write({ method: 'DELETE', url: this.addressOf(id) });
  }

  /** The same, never queued: for a create whose id is needed at once, and for uploaders. */
  readonly liveOnly = {
    create: (record: Partial<T>, options?: LiveOptions) =>
      this.server.live<T & { id: Id }>({ ...this.createOf(record), needsId: true }, options),
    add: (record: Partial<T>, options?: LiveOptions) =>
      this.server.live<unknown>(this.createOf(record), options),
    /** The same, and looks for the new row in `list`, for a next step that may need its id. */
    addTo: (list: (options?: LiveOptions) => Promise<T[]>, record: Partial<T>, options?: LiveOptions) => {
      const findNew = async () => rowLike(this.createFrom(record), await list(options));
      return this.server.live<T | undefined>({ ...this.createOf(record), findNew }, options);
    },
    save: (id: Id, record: Partial<T>, options?: LiveOptions) =>
      this.server.live<T>(this.saveOf(id, record), options),
    remove: (id: Id, options?: LiveOptions) =>
      this.server.live<unknown>({ method: 'DELETE', url: this.addressOf(id) }, options),
  };

  /** An action of this table goes by its name, one of another table by its whole path. */
  protected override callOf(action: string, args: object | undefined): ServerCall {
    if (action.startsWith('/')) return super.callOf(action, args);
    return super.callOf(`/${this.tablePath}/${action}`, args ?? {});
  }

  /** A read whose rows are records of this table. It shows the user's saves and deletes, also those that wait. */
  protected list<A extends object | void, Row = T>(action: string): ReadAction<A, Row[]> {
    return this.reads.followList(this.read<A, Row[]>(action), this.address);
  }

  private createOf(record: Partial<T>): ServerCall {
    return { method: 'POST', url: this.address, body: JSON.stringify(this.createFrom(record)) };
  }

  /** Without the id in its body the server takes it for a whole record, and empties what isn't there. */
  private saveOf(id: Id, record: Partial<T>): ServerCall {
    const body = { [idFieldOf(this.address)]: id, ...this.createFrom(record) };
    return { method: 'POST', url: this.addressOf(id), body: JSON.stringify(body) };
  }

  /** An empty id would name the whole table. */
  private addressOf(id: Id): string {
    if (id === '' || id == null) throw new RequestFailure('refused', 0, 'The record has no id yet');
    return `${this.address}/${encodeURIComponent(id)}`;
  }
}

/** The last that has all of these values. */
function rowLike<T extends object>(values: Partial<T>, rows: T[] | null): T | undefined {
  const wanted = Object.entries(values) as [keyof T, Id][];
  return rows?.findLast((row) => wanted.every(([name, value]) => sameText(row[name] as Id, value)));
}
