import type { HttpContextToken } from '@angular/common/http';
import { inject } from '@angular/core';
import { api } from '@/wiring/settings';
import { toBody } from './requestBody';
import { RequestFailure } from './requestFailure';
import type { SaveResult } from './saveResult';
import { ServerClient, type ServerCall } from './serverClient';

export type Id = string | number;

/** A read and the very call it makes, for whoever patches or refills its cached answer. */
export interface ReadAction<A, R> {
  (...args: A extends void ? [] : [A]): Promise<R>;
  call(...args: A extends void ? [] : [A]): ServerCall;
}

export type WriteAction<A, R> = (...args: A extends void ? [] : [A]) => Promise<SaveResult<R>>;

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
    return this.server.write({
      method: 'POST',
      url: this.address,
      body: JSON.stringify(this.createFrom(record)),
    });
  }

  /** Changes the fields given; the others keep their values. */
  save(id: Id, record: Partial<T>): Promise<SaveResult<T>> {
    return this.server.write({
      method: 'POST',
      url: this.addressOf(id),
      body: JSON.stringify(this.createFrom(record)),
    });
  }

  remove(id: Id): Promise<SaveResult> {
    return this.server.write({ method: 'DELETE', url: this.addressOf(id) });
  }

  protected read<A extends object | void, R>(action: string): ReadAction<A, R> {
    return this.readBy<A, R>((args) => this.callOf(action, args ?? {}));
  }

  protected write<A extends object | void, R = unknown>(
    action: string,
    flags: HttpContextToken<boolean>[] = [],
  ): WriteAction<A, R> {
    return (...[args]) => this.server.write({ ...this.callOf(action, args ?? {}), flags });
  }

  /** The server reads an action's `id` from the query as well. */
  private callOf(action: string, args: { id?: Id | null }): ServerCall {
    const query = args.id == null ? undefined : `id=${encodeURIComponent(args.id)}`;
    return { method: 'POST', url: `${this.address}/${action}`, query, body: toBody(args) };
  }

  private readBy<A, R>(build: (args: A) => ServerCall): ReadAction<A, R> {
    const call = (args?: A) => build(args as A);
    return Object.assign((args?: A) => this.server.read<R>(call(args)), { call }) as ReadAction<A, R>;
  }

  /** An empty id would name the whole table. */
  private addressOf(id: Id): string {
    if (id === '' || id == null) throw new RequestFailure('refused', 0, 'The record has no id yet');
    return `${this.address}/${encodeURIComponent(id)}`;
  }
}
