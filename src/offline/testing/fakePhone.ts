import {
  HttpBackend,
  HttpErrorResponse,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
  type HttpRequest,
} from '@angular/common/http';
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { from } from 'rxjs';
import { IS_WRITE } from '@/common/Requests/requestContext';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { ServerClient } from '@/common/Requests/serverClient';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { LocalSql, type SqlDatabase } from '@/device/localSql';
import { api } from '@/wiring/settings';
import type { SessionUser } from '@/wiring/sessionUser';
import { mobileAppConst, userConst } from '@/wiring/storageKeys';
import { RequestReplay } from '../requestReplay';
import { responseInterceptor } from '../responseInterceptor';

/** Keeps what it accepts, and recognises a change that comes again. */
export class FakeServer {
  readonly records = new Map<string, string>();
  readonly notes: string[] = [];
  readonly arrived: string[] = [];
  private readonly taken = new Set<string>();
  reachable = true;
  /** What goes wrong with the n-th request. */
  trouble: (n: number) => 'down' | 'lost reply' | 500 | 422 | undefined = () => undefined;

  async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const fail = (status: number) =>
      new HttpErrorResponse({ status, url: request.url, error: '{"message":"No"}' });
    if (!this.reachable || !request.url.startsWith(api)) throw fail(0);
    const trouble = this.trouble(this.arrived.length);
    this.arrived.push(String(request.body));
    if (trouble === 'down') throw fail(0);
    if (typeof trouble === 'number') throw fail(trouble);
    this.take(request);
    if (trouble === 'lost reply') throw fail(0);
    return new HttpResponse({ status: 200, url: request.url, body: '{"data":{}}' });
  }

  private take(request: HttpRequest<unknown>): void {
    const key = request.headers.get(REQUEST_KEY_HEADER) ?? '';
    if (!request.context.get(IS_WRITE) || this.taken.has(key)) return;
    this.taken.add(key);
    if (request.url.endsWith('/addNote')) this.notes.push(String(request.body));
    else this.records.set(request.url, String(request.body));
  }
}

/** A phone whose app can be killed: from then on nothing that it started gets an answer. */
export function startApp(
  sql: SqlDatabase,
  server: FakeServer,
  { stepsToLive = Infinity, providers = [] }: { stepsToLive?: number; providers?: Provider[] } = {},
) {
  let steps = 0;
  let die!: (how: 'killed') => void;
  const death = new Promise<'killed'>((resolve) => (die = resolve));
  /** Every second death comes after the step was done, but before the app heard of it. */
  const alive = async <T>(work: () => Promise<T>): Promise<T> => {
    steps += 0.5;
    if (steps <= stepsToLive) {
      const result = await work();
      steps += 0.5;
      if (steps <= stepsToLive) return result;
    }
    die('killed');
    return new Promise<never>(() => undefined);
  };
  const mortalSql = {
    ...sql,
    execute: (text: string, values = []) => alive(() => sql.execute(text, values)),
  };
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      ...providers,
      provideHttpClient(withInterceptors([responseInterceptor])),
      { provide: LocalSql, useValue: { open: async () => mortalSql } },
      {
        provide: HttpBackend,
        useValue: { handle: (request: HttpRequest<unknown>) => from(alive(() => server.answer(request))) },
      },
    ],
  });
  signIn('7');
  return { replay: TestBed.inject(RequestReplay), death };
}

export function signIn(userAccessId: string): void {
  const storage = TestBed.inject(LocalStorageService);
  storage.set(mobileAppConst, 'Y');
  storage.set(userConst, { userAccessId } as SessionUser);
}

export function write(path: string, body: object) {
  return TestBed.inject(ServerClient).write({
    method: 'POST',
    url: `${api}/${path}`,
    body: JSON.stringify(body),
  });
}
