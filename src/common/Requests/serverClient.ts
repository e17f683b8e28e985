import { inject, Injectable } from '@angular/core';
import { parseAnswer } from './answer';
import { IS_WRITE } from './requestContext';
import { RequestFailure, RequestQueued, toFailure } from './requestFailure';
import type { SaveResult } from './saveResult';
import { TextRequests, type TextRequest } from './textRequests';

export interface ServerCall extends TextRequest {
  method: 'GET' | 'POST' | 'DELETE';
}

/** Calls to the API, whose answers carry their payload in `data`. */
@Injectable({ providedIn: 'root' })
export class ServerClient {
  private readonly requests = inject(TextRequests);

  /** Throws a RequestFailure, or RequestQueued when the read waits for the next sync. */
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

  async write<R>(call: ServerCall): Promise<SaveResult<R>> {
    try {
      const data = await this.read<R>({ ...call, flags: [...(call.flags ?? []), IS_WRITE] });
      return { outcome: 'saved', data };
    } catch (error) {
      if (error instanceof RequestQueued) return { outcome: 'queued' };
      return { outcome: 'failed', failure: toFailure(error) };
    }
  }
}
