import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { api } from '@/wiring/settings';
import { confirmsChange, parseAnswer, savedData } from './answer';
import { Changes, toChange } from './changes';
import { IS_LIVE, IS_WRITE } from './requestContext';
import { RequestFailure, RequestQueued, toFailure } from './requestFailure';
import { REQUEST_KEY_HEADER } from './requestKey';
import { RetryKeys } from './retryKeys';
import type { LiveResult, SaveResult } from './saveResult';
import { TextRequests, type TextRequest } from './textRequests';

export interface ServerCall extends TextRequest {
  method: 'GET' | 'POST' | 'DELETE';
  /** Of a create whose next step goes by the new record's id. A reply without it confirms nothing. */
  needsId?: true;
  /** Of a create whose reply need not name the new record: looks for that. */
  findNew?: () => Promise<unknown>;
}

/** For a caller that repeats the write by itself, as the upload of a local row does. */
export interface LiveOptions extends Pick<TextRequest, 'flags'> {
  key?: string;
}

/** Takes over the report to `Changes`, to make it while the next write is under way. */
export type ReportLater = (report: () => Promise<void>) => void;

/** Calls to the API, whose answers carry their payload in `data`. */
@Injectable({ providedIn: 'root' })
export class ServerClient {
  private readonly requests = inject(TextRequests);
  private readonly keys = inject(RetryKeys);
  private readonly changes = inject(Changes);
  private readonly user = inject(SignedInUser);
  /** The keys of creates that the server has taken without naming their record. */
  private readonly lookedFor = new Set<string>();

  /** Throws a RequestFailure. */
  async read<R>(call: ServerCall): Promise<R> {
    return (await this.readAnswer(call))['data'] as R;
  }

  /** The whole answer, for the secondary services, which don't wrap their payload. */
  async readAnswer(call: ServerCall): Promise<Record<string, unknown>> {
    const text = await this.requests.send(call);
    const answer = parseAnswer(text);
    if (!answer) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply', text);
    return answer;
  }

  /** Saved or failed; in the phone app without a connection, queued. */
  async write<R>(call: ServerCall): Promise<SaveResult<R>> {
    const key = this.keys.keyFor(call);
    const result = await this.sendAndReport<R>(call, key);
    if (result.outcome !== 'failed') this.keys.forget(call);
    else if (result.failure.isUnclear) this.keys.keep(call, key);
    return result;
  }

  /** A write that is never queued. */
  live<R>(
    call: ServerCall,
    { key, flags = [] }: LiveOptions = {},
    reportLater?: ReportLater,
  ): Promise<LiveResult<R>> {
    const live = { ...call, flags: [...(call.flags ?? []), ...flags, IS_LIVE] };
    const result = key ? this.sendAndReport<R>(live, key, reportLater) : this.write<R>(live);
    return result as Promise<LiveResult<R>>;
  }

  private async sendAndReport<R>(
    call: ServerCall,
    key: string,
    reportLater?: ReportLater,
  ): Promise<SaveResult<R>> {
    const writer = this.user.find()?.userAccessId;
    this.keys.forgetUndoneBy(call);
    const result = await this.send<R>(call, key).catch(toResult);
    if (result.outcome !== 'failed' && this.user.is(writer)) {
      const saved = result.outcome === 'saved' ? result : undefined;
      const report = () => this.changes.report({ ...toChange(call, key), saved });
      if (reportLater) reportLater(report);
      else await report();
    }
    return result;
  }

  private async send<R>(call: ServerCall, key: string): Promise<SaveResult<R>> {
    if (this.lookedFor.has(key)) return this.findNew(call, key);
    const text = await this.requests.send({
      ...call,
      flags: [...(call.flags ?? []), IS_WRITE],
      headers: { ...call.headers, [REQUEST_KEY_HEADER]: key },
    });
    const data = savedData(text);
    // On the web site's own pages any success counts, whatever markup comes with it.
    const isOfSite = !call.url.startsWith(`${api}/`);
    const isTaken = isOfSite || (call.needsId ? hasId(data) : confirmsChange(text));
    if (!isTaken) throw new RequestFailure('notAnAnswer', 200, 'The server did not confirm it', text);
    return call.findNew && !hasId(data) ? this.findNew(call, key) : { outcome: 'saved', data: data as R };
  }

  /** Until it is known whether the list has the record, a repeat looks again, and makes no second one. */
  private async findNew<R>(call: ServerCall, key: string): Promise<SaveResult<R>> {
    this.lookedFor.add(key);
    const found = await call.findNew!().catch(nothingIfRefused);
    this.lookedFor.delete(key);
    return { outcome: 'saved', data: found as R };
  }
}

const hasId = (record: unknown) => !!(record as { id?: unknown } | null | undefined)?.id;

/** After any other failure the create counts as unclear too, and is repeated under its key. */
function nothingIfRefused(error: unknown): undefined {
  if (toFailure(error).isUnclear) throw error;
}

function toResult(error: unknown): SaveResult<never> {
  return error instanceof RequestQueued
    ? { outcome: 'queued' }
    : { outcome: 'failed', failure: toFailure(error) };
}
