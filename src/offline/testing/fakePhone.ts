import {
  HttpBackend,
  HttpErrorResponse,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
  type HttpRequest,
} from '@angular/common/http';
import type { EnvironmentProviders, Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { from } from 'rxjs';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { replyCheckStep } from '@/common/Account/Steps/replyCheckStep';
import { IS_LIVE, IS_WRITE } from '@/common/Requests/requestContext';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { ServerClient } from '@/common/Requests/serverClient';
import type { Subject } from '@/common/Requests/subject';
import { timeLimitStep } from '@/common/Requests/timeLimitStep';
import { wholeBodyStep } from '@/common/Requests/wholeBodyStep';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { LocalSql, type SqlDatabase } from '@/device/localSql';
import { api } from '@/wiring/settings';
import type { SessionUser } from '@/wiring/sessionUser';
import { mobileAppConst, userConst } from '@/wiring/storageKeys';
import { provideRecordReads } from '../cachedLists';
import { RequestReplay } from '../requestReplay';
import { responseInterceptor } from '../responseInterceptor';
import { SendFailures } from '../sendFailures';
import { SyncRun } from '../syncRun';

/**
 * `late` is a request that the phone gives up on and that reaches the server all the same, behind later ones.
 * `gateway` is a 504 for a change that was made. A number is the server's own refusal, `proxy` the error page of
 * somebody on the way, `{ reply }` a 2xx with that body.
 */
export type Trouble =
  | 'down'
  | 'lost reply'
  | 'gateway'
  | 'late'
  | 'hang'
  | 'Wi-Fi page'
  | 'proxy'
  | number
  | { reply: string | null }
  | undefined;

/** Keeps what it accepts, and recognises a change that comes again. */
export class FakeServer {
  /** The last change that it made at each URL. */
  readonly records = new Map<string, string>();
  /** Every change that it made, in that order. */
  readonly made: string[] = [];
  readonly arrived: string[] = [];
  readonly addresses: string[] = [];
  readonly logged: string[] = [];
  reachable = true;
  knowsKeys = true;
  /** What goes wrong with the n-th request. */
  trouble: (n: number, body: string) => Trouble = () => undefined;
  /** What goes wrong with the request by which a sync tests the server after a failure. It is in no list above. */
  checkTrouble: Trouble;
  private readonly taken = new Map<string, number>();
  private readonly delayed = new Map<number, HttpRequest<unknown>>();

  async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { url, body, context } = request;
    if (this.reachable && url.endsWith('/writeToLog.php'))
      this.logged.push(JSON.parse(String(body)).message.trim());
    if (!this.reachable || !url.startsWith(api)) return this.reply(request, 'down');
    if (context.get(IS_LIVE) && url.endsWith('/getOtherDatePreference'))
      return this.reply(request, this.checkTrouble);

    const n = this.arrived.push(String(body)) - 1;
    this.addresses.push(request.urlWithParams.slice(api.length + 1));
    const overtaken = this.delayed.get(n);
    if (overtaken) this.take(overtaken);
    const trouble = this.trouble(n, String(body));
    if (trouble === 'late') this.delayed.set(n + 3, request);
    return this.reply(request, trouble);
  }

  private async reply(request: HttpRequest<unknown>, trouble: Trouble): Promise<HttpResponse<string>> {
    const { url } = request;
    const fail = (status: number, error = '{"message":"No"}') =>
      new HttpErrorResponse({ status, url, error });
    if (trouble === 'down' || trouble === 'late') throw fail(0);
    if (trouble === 'hang') return new Promise(() => undefined);
    if (trouble === 'proxy') throw fail(404, '<h1>Not found</h1>');
    if (trouble === 'Wi-Fi page') return new HttpResponse({ url, body: '<h1>Welcome</h1>' });
    if (typeof trouble === 'number') throw fail(trouble);
    if (typeof trouble === 'object') return new HttpResponse({ url, body: trouble.reply });
    const id = this.take(request);
    if (trouble) throw fail(trouble === 'gateway' ? 504 : 0);
    return new HttpResponse({ url, body: JSON.stringify({ data: { id } }) });
  }

  /** Gives the id of what was made. */
  private take(request: HttpRequest<unknown>): number | undefined {
    if (!request.context.get(IS_WRITE)) return undefined;
    const key = request.headers.get(REQUEST_KEY_HEADER) ?? '';
    if (this.knowsKeys && this.taken.has(key)) return this.taken.get(key);
    this.records.set(request.url, String(request.body));
    this.taken.set(key, this.made.push(String(request.body)));
    return this.made.length;
  }
}

/** An app that can be killed: from then on nothing that it started gets an answer. */
export class AppLife {
  readonly death: Promise<'killed'>;
  hasEnded = false;
  private die!: (how: 'killed') => void;

  constructor(public stepsLeft = Infinity) {
    this.death = new Promise((resolve) => (this.die = resolve));
  }

  end(): void {
    this.hasEnded = true;
    this.die('killed');
  }

  /** Every second death comes after the step was done, but before the app heard of it. */
  async step<T>(work: () => Promise<T>): Promise<T> {
    if (this.goesOn()) {
      const result = await work();
      if (this.goesOn()) return result;
    }
    this.end();
    return new Promise<never>(() => undefined);
  }

  /** The database as this app sees it. */
  mortal(sql: SqlDatabase): SqlDatabase {
    return {
      ...sql,
      transaction: (work) => this.step(() => sql.transaction(work)),
      execute: (text, values) => this.step(() => sql.execute(text, values)),
    };
  }

  private goesOn(): boolean {
    this.stepsLeft -= 0.5;
    return !this.hasEnded && this.stepsLeft >= 0;
  }
}

/** Starts the app anew. */
export function startApp(
  sql: SqlDatabase,
  server: FakeServer,
  {
    stepsToLive,
    providers = [],
  }: { stepsToLive?: number; providers?: (Provider | EnvironmentProviders)[] } = {},
) {
  const life = new AppLife(stepsToLive);
  const forceLogout = vi.fn();
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      ...providers,
      provideHttpClient(
        withInterceptors([replyCheckStep, responseInterceptor, wholeBodyStep, timeLimitStep]),
      ),
      provideRecordReads(),
      { provide: LogoutService, useValue: { forceLogout, finishFirst: () => undefined } },
      { provide: LocalSql, useValue: { open: async () => life.mortal(sql) } },
      {
        provide: HttpBackend,
        useValue: {
          handle: (request: HttpRequest<unknown>) => from(life.step(() => server.answer(request))),
        },
      },
    ],
  });
  signIn('7');
  return { death: life.death, forceLogout };
}

export function newRun(kind: SyncRun['kind'] = 'full'): SyncRun {
  return new SyncRun(kind, TestBed.inject(SignedInUser).userAccessId);
}

/** Goes through the queue once. */
export async function sendQueue(kind?: SyncRun['kind']): Promise<SyncRun> {
  const run = newRun(kind);
  await TestBed.inject(RequestReplay).syncRequests(run);
  return run;
}

export function signIn(userAccessId: string): void {
  const storage = TestBed.inject(LocalStorageService);
  storage.set(mobileAppConst, 'Y');
  storage.set(userConst, { userAccessId } as SessionUser);
}

/** `subject` is that of an action. */
export function write(path: string, body: object, subject?: Subject) {
  return TestBed.inject(ServerClient).write({
    method: 'POST',
    url: `${api}/${path}`,
    body: JSON.stringify(body),
    subject,
  });
}

export function setSignal(server: FakeServer, isThere: boolean): void {
  server.reachable = isThere;
  TestBed.inject(NetworkService).setOnline(isThere);
}

/** Makes these changes without a signal, and finds it again. */
export async function writeOffline(
  server: FakeServer,
  ...changes: [path: string, body: object, subject?: Subject][]
) {
  setSignal(server, false);
  for (const change of changes) expect(await write(...change)).toEqual({ outcome: 'queued' });
  setSignal(server, true);
}

/** What the signed-in user is yet to be told: the reasons. */
export async function untold(): Promise<string[]> {
  return (await TestBed.inject(SendFailures).untold()).map(({ reason }) => reason);
}
