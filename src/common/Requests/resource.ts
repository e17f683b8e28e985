import { inject } from '@angular/core';
import { api } from '@/wiring/settings';
import { toBody } from './requestBody';
import { IS_LIVE } from './requestContext';
import { RequestFailure } from './requestFailure';
import type { LiveResult, SaveResult } from './saveResult';
import { ServerClient, type LiveOptions, type ServerCall } from './serverClient';

export type Id = string | number;

/** A read and the very call it makes, for whoever patches or refills its cached answer. */
export interface ReadAction<A, R> {
  (...args: A extends void ? [] : [A]): Promise<R>;
  call(...args: A extends void ? [] : [A]): ServerCall;
  /** Never answered from the cache: for an uploader's check that a record still exists. */
  liveOnly(args: A, options?: LiveOptions): Promise<R>;
}

export type WriteAction<A, R> = (...args: A extends void ? [] : [A]) => Promise<SaveResult<R>>;

export type LiveAction<A, R> = (args: A, options?: LiveOptions) => Promise<LiveResult<R>>;

/**
 * One table of the server: its address, the fields of its record as they travel, its named actions.
 * `resource.test.ts` shows one.
 */
export abstract class Resource<T extends object> {
  protected readonly server = inject(ServerClient);
  protected readonly address: string;

  protected constructor(
    table: string,
    private readonly fields: readonly (keyof T & string)[],
  ) {
    this.address = `${api}/${table}`;
  }

  /** The record as it travels: its known fields only, in their order. */
  createFrom(record: Partial<T>): Partial<T> {
    const known = this.fields.filter((field) => record[field] !== undefined);
    return Object.fromEntries(known.map((field) => [field, record[field]])) as Partial<T>;
  }

  readonly get = this.readBy<Id, T>((id) => ({ method: 'GET', url: this.addressOf(id) }));

  create(record: Partial<T>): Promise<SaveResult<T>> {
    return this.server.write(this.postOf(this.address, record));
  }

  /** Changes the fields given; the others keep their values. */
  save(id: Id, record: Partial<T>): Promise<SaveResult<T>> {
    return this.server.write(this.postOf(this.addressOf(id), record));
  }

  remove(id: Id): Promise<SaveResult> {
    return this.server.write({ method: 'DELETE', url: this.addressOf(id) });
  }

  /** The same three, never queued: for a create whose id is needed at once, and for uploaders. */
  readonly liveOnly = {
    create: (record: Partial<T>, options?: LiveOptions) =>
      this.server.live<T & { id: Id }>(this.postOf(this.address, record), options),
    save: (id: Id, record: Partial<T>, options?: LiveOptions) =>
      this.server.live<T>(this.postOf(this.addressOf(id), record), options),
    remove: (id: Id, options?: LiveOptions) =>
      this.server.live<unknown>({ method: 'DELETE', url: this.addressOf(id) }, options),
  };

  /** Answered from the cache when offline. */
  protected read<A extends object | void, R>(action: string): ReadAction<A, R> {
    return this.readBy<A, R>((args) => this.callOf(action, args ?? {}));
  }

  /** Queued when offline. */
  protected write<A extends object | void, R = unknown>(action: string): WriteAction<A, R> {
    return (...[args]) => this.server.write(this.callOf(action, args ?? {}));
  }

  /** Fails when offline: for a call whose reply the next step needs, or whose moment the server stamps. */
  protected live<A extends object | void, R = unknown>(action: string): LiveAction<A, R> {
    return (args, options) => this.server.live(this.callOf(action, args ?? {}), options);
  }

  private postOf(url: string, record: Partial<T>): ServerCall {
    return { method: 'POST', url, body: JSON.stringify(this.createFrom(record)) };
  }

  /** The server reads an action's `id` from the query as well. */
  private callOf(action: string, args: { id?: Id | null }): ServerCall {
    const query = args.id == null ? undefined : `id=${encodeURIComponent(args.id)}`;
    return { method: 'POST', url: `${this.address}/${action}`, query, body: toBody(args) };
  }

  private readBy<A, R>(build: (args: A) => ServerCall): ReadAction<A, R> {
    const call = (args?: A) => build(args as A);
    const liveOnly = (args: A, { flags = [] }: LiveOptions = {}) =>
      this.server.read<R>({ ...call(args), flags: [...flags, IS_LIVE] });
    return Object.assign((args?: A) => this.server.read<R>(call(args)), { call, liveOnly }) as ReadAction<
      A,
      R
    >;
  }

  /** An empty id would name the whole table. */
  private addressOf(id: Id): string {
    if (id === '' || id == null) throw new RequestFailure('refused', 0, 'The record has no id yet');
    return `${this.address}/${encodeURIComponent(id)}`;
  }
}
