import { inject } from '@angular/core';
import { actionCall } from './actionCall';
import { IS_LIVE, SKIPS_CACHE } from './requestContext';
import type { LiveResult, SaveResult } from './saveResult';
import { ServerClient, type LiveOptions, type ServerCall } from './serverClient';
import type { anyRecord, Subject, sumsUp } from './subject';
import { WholeBodies, type Rest, type StoredBody } from './wholeBodies';
import type { Changed, Fields } from './wholeBody';

/** A read and the very call it makes, for whoever patches or refills its cached answer. */
export interface ReadAction<A, R> {
  (...args: [A] extends [void] ? [] : [A]): Promise<R>;
  call(...args: [A] extends [void] ? [] : [A]): ServerCall;
  /** Never answered from the cache: for an uploader's check that a record still exists. */
  liveOnly(args: A, options?: LiveOptions): Promise<R>;
}

export type WriteAction<A, R> = (...args: [A] extends [void] ? [] : [A]) => Promise<SaveResult<R>>;

/** Takes what was changed, and the rest for what the server doesn't have yet. With `recordName` a notice can name it. */
export type WholeAction<A, Asked = unknown, R = unknown> = (
  changed: Changed<A>,
  rest: Rest<A, Asked>,
  recordName?: string,
) => Promise<SaveResult<R>>;

export type LiveAction<A, R> = (args: A, options?: LiveOptions) => Promise<LiveResult<R>>;

/** Named actions of the server, each declared by its path (see `actionCall`). Those of one table are a `Resource`. */
export abstract class ServerActions {
  protected readonly server = inject(ServerClient);
  private readonly wholeBodies = inject(WholeBodies);

  /** Body members that the server reads from the query as well. */
  protected readonly repeatedInQuery: readonly string[] = ['id'];

  /** Answered from the cache when offline. */
  protected read<A extends object | void, R>(action: string): ReadAction<A, R> {
    return this.readBy<A, R>((args) => this.callOf(action, args ?? undefined));
  }

  /** One record, or null when it is gone. The server may say that with an empty record or list too. */
  protected record<A extends object, R extends object>(action: string): ReadAction<A, R | null> {
    const read = this.read<A, R | null>(action);
    const find = async (answer: Promise<R | null>) => {
      const record = await answer;
      return record && Object.keys(record).length ? record : null;
    };
    const liveOnly: typeof read.liveOnly = (args, options) => find(read.liveOnly(args, options));
    return Object.assign((...args: Parameters<typeof read>) => find(read(...args)), {
      call: read.call,
      liveOnly,
    });
  }

  /** Queued when offline. The subject says which record's values it sets, or that it `adds` something. */
  protected write<A extends object, R = unknown>(
    action: string,
    subject: Subject<A> | typeof sumsUp | typeof anyRecord,
  ): WriteAction<A, R> {
    const write = (args: A) => this.server.write<R>({ ...this.callOf(action, args), subject });
    return write as WriteAction<A, R>;
  }

  /**
   * The same for an action by which the server empties all that its body lacks. Callers pass only what was changed. When
   * it is sent, `stored` reads the body as the server has it, and the changes go on top. In a list, they go to the rows
   * that the subject tells apart. docs/offline.md has an example.
   */
  protected writeWhole<A extends object, Asked = unknown, R = unknown>(
    path: `/${string}`,
    subject: Subject<A>,
    stored: StoredBody<A, Asked>,
  ): WholeAction<A, Asked, R> {
    this.wholeBodies.declare(path, subject, stored as StoredBody<Fields>);
    return (changed, rest, recordName) =>
      this.server.write<R>({
        ...this.callOf(path, changed),
        subject,
        rest: JSON.stringify(rest),
        recordName,
      });
  }

  /** Fails when offline: for a call whose reply the next step needs, or whose moment the server stamps. */
  protected live<A extends object | void, R = unknown>(action: string): LiveAction<A, R> {
    return (args, options) => this.server.live(this.callOf(action, args ?? undefined), options);
  }

  protected callOf(action: string, args: object | undefined): ServerCall {
    return actionCall(action, args, this.repeatedInQuery);
  }

  protected readBy<A, R>(build: (args: A) => ServerCall): ReadAction<A, R> {
    const call = (args?: A) => build(args as A);
    const liveOnly = (args: A, { flags = [] }: LiveOptions = {}) =>
      this.server.read<R>({ ...call(args), flags: [...flags, IS_LIVE, SKIPS_CACHE] });
    return Object.assign((args?: A) => this.server.read<R>(call(args)), { call, liveOnly }) as ReadAction<
      A,
      R
    >;
  }
}
