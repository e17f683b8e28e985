import {
  HttpBackend,
  provideHttpClient,
  withInterceptors,
  type HttpInterceptorFn,
  type HttpRequest,
} from '@angular/common/http';
import { importProvidersFrom, type ProviderToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouterModule } from '@uirouter/angular';
import { finalize, from } from 'rxjs';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { LoginService } from '@/common/Account/loginService';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { replyCheckStep } from '@/common/Account/Steps/replyCheckStep';
import { tokenStep } from '@/common/Account/Steps/tokenStep';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import type { ImageSource } from '@/common/Dialogs/imageSelect/imageSelectDialog';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { REST } from '@/common/Requests/requestContext';
import { goneText } from '@/common/Requests/requestFailure';
import { timeLimitStep } from '@/common/Requests/timeLimitStep';
import { wholeBodyStep } from '@/common/Requests/wholeBodyStep';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { DeviceCamera } from '@/device/deviceCamera';
import { DeviceFiles, FileMissingError, type DeviceFolder } from '@/device/deviceFiles';
import { DeviceNetwork, type ConnectionType } from '@/device/deviceNetwork';
import { LocalSql } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { OfflineModeService } from '@/domain/Sync/offlineModeService';
import { provideSync } from '@/domain/Sync/provideSync';
import { provideRecordReads } from '@/offline/cachedLists';
import { responseInterceptor } from '@/offline/responseInterceptor';
import { AppLife } from '@/offline/testing/fakePhone';
import { mobileAppConst } from '@/wiring/storageKeys';
import { AfterSignIn } from '../afterSignIn';
import { Connection } from '../connection';
import { InterruptedPhotos } from '../interruptedPhotos';
import { ScreenChanges } from '../screenChanges';
import { Mishaps } from './mishaps';
import type { StandIn } from './standIn';

const states = ['authenticate', 'authenticate.login', 'member', 'member.home'].map((name) => ({ name }));
const password = 'clean123';

/** A phone with the whole app behind its screens. It can be closed at any step, and outlives the app. */
export class DayPhone {
  readonly mishaps: Mishaps;
  readonly sql = openTestSql();
  private readonly marks = openTestSql();
  private readonly files = new Map<string, string>();
  private life = new AppLife();
  hasSignal = true;
  private tellSignal: (type: ConnectionType) => void = () => undefined;
  /** Nobody else writes to the server meanwhile. */
  isUndisturbed = false;
  /** Those under way. They read what they leave alone before they store it, and would overwrite who comes in between. */
  private wholeActions = new Set<unknown>();
  private othersTurn: Promise<unknown> = Promise.resolve();
  /** Requests that the server is working on. */
  private busy = 0;
  /** What the camera sees. */
  picture = '';
  /** What the user answers when photos can't be saved. */
  answer: () => number = () => 0;

  constructor(
    private readonly server: StandIn,
    private readonly onRequest: (request: HttpRequest<unknown>) => void,
    /** Before the server gets a request. */
    private readonly beforeAnswer: () => Promise<void>,
    onRefusal: (request: HttpRequest<unknown>) => void,
  ) {
    this.mishaps = new Mishaps(onRefusal);
  }

  get isDead(): boolean {
    return this.life.hasEnded;
  }

  get isSignedIn(): boolean {
    return TestBed.inject(LoginService).isLoggedIn() && !!TestBed.inject(SignedInUser).find();
  }

  setSignal(isThere: boolean): void {
    if (this.hasSignal === isThere) return;
    this.hasSignal = isThere;
    this.tellSignal(isThere ? 'cellular' : 'none');
  }

  /** The signal comes back that often, each time with a full sync, before the server is up again. */
  async sitThroughOutage(syncs: number): Promise<void> {
    this.mishaps.isServerDown = true;
    for (let sync = 0; sync < syncs && !this.isDead; sync++) {
      this.setSignal(false);
      this.setSignal(true);
      await this.wait(60_000);
    }
    this.mishaps.isServerDown = false;
  }

  /** Closes the app after that many steps from now, such as a statement or a request. */
  killAfter(steps: number): void {
    this.life.stepsLeft = steps;
  }

  /** Opens the app anew, where its last user signs in by themselves. */
  async start(username: string): Promise<void> {
    await this.close();
    this.life = new AppLife();
    TestBed.resetTestingModule().configureTestingModule({ providers: this.providers() });
    const storage = TestBed.inject(LocalStorageService);
    storage.set(mobileAppConst, 'Y');
    TestBed.inject(ScreenChanges).watch();
    TestBed.inject(AfterSignIn).listen();
    await this.until(this.openApp());
    await this.signIn(username);
  }

  async changeUser(username: string): Promise<void> {
    TestBed.inject(LogoutService).logout();
    await this.until(TestBed.inject(LogoutService).finished());
    await this.signIn(username);
  }

  /** Without a signal only the last user gets in. */
  async signIn(username: string): Promise<void> {
    if (!this.hasSignal) {
      if (!TestBed.inject(SignedInUser).find()) return;
      TestBed.inject(LoginService).setLoggedIn(true);
    } else {
      const signedIn = TestBed.inject(AuthenticateService).completeLogin(username, password, true);
      const result = await this.until(signedIn);
      if (result === 'killed' || result.failure) return;
    }
    await this.until(TestBed.inject(HistoryService).go('member.home'));
  }

  /** Waits for the work, or for the death of the app. Time passes only while nothing else goes on. */
  async until<T>(work: Promise<T>): Promise<T | 'killed'> {
    let end: { value: T | 'killed' } | { error: unknown } | undefined;
    Promise.race([work, this.life.death]).then(
      (value) => (end = { value }),
      (error: unknown) => (end = { error }),
    );
    while (!end) {
      await this.settle();
      if (!end) await vi.advanceTimersToNextTimerAsync();
    }
    if ('error' in end) throw end.error;
    return end.value;
  }

  /** Lets at least that much time pass. */
  async wait(milliseconds: number): Promise<void> {
    const then = Date.now() + milliseconds;
    for (await this.settle(); Date.now() < then && vi.getTimerCount(); await this.settle())
      await vi.advanceTimersToNextTimerAsync();
    if (Date.now() < then) vi.setSystemTime(then);
  }

  /** Has somebody else write to the server, but not while a whole action is under way. */
  async besides(write: () => Promise<void>): Promise<void> {
    while (this.wholeActions.size && !this.isDead) {
      await this.settle();
      if (this.wholeActions.size) await vi.advanceTimersToNextTimerAsync();
    }
    await write();
  }

  async close(): Promise<void> {
    this.life.end();
    await this.settle();
    const now = Date.now();
    vi.clearAllTimers(); // which also sets the clock back
    vi.setSystemTime(now);
    TestBed.resetTestingModule();
  }

  /** Until only time could bring anything new. */
  private async settle(): Promise<void> {
    for (let idle = 0; idle < 5; idle++) {
      await new Promise((resolve) => setImmediate(resolve));
      if (this.busy) idle = 0;
    }
    await vi.dynamicImportSettled();
  }

  /** What doesn't go out by itself within two hours after the last mishap, though the server hasn't refused it. */
  async stuck(): Promise<string[]> {
    this.mishaps.clear();
    this.killAfter(Infinity);
    if (this.isDead || !this.isSignedIn) return [];
    this.setSignal(true);
    await this.wait(7_200_000);
    const { rows } = await this.sql.execute<{ url: string; params: string }>(
      `SELECT url, params FROM Requests LEFT JOIN SendFailures USING (requestKey) WHERE synced = 0
        AND type IN ('SAVE', 'DELETE') AND Requests.userAccessId = ? AND NOT (ifnull(isSetAside, 0) AND NOT failedSyncs)`,
      [TestBed.inject(SignedInUser).userAccessId],
    );
    return rows.map(({ url, params }) => `${url} ${params} didn't go out by itself`);
  }

  /** What still waits. The changes to deleted records do so for ever, since the server may only hide these. */
  async leftovers(): Promise<{ faults: string[]; toDeleted: string[] }> {
    const { rows } = await this.sql.execute<{ url: string; params: string; reason: string | null }>(
      `SELECT url, params, reason FROM Requests LEFT JOIN SendFailures USING (requestKey)
        WHERE synced = 0 AND type IN ('SAVE', 'DELETE')`,
    );
    const [gone, others] = [true, false].map((is) =>
      rows.filter(({ reason }) => (reason === goneText) === is),
    );
    return {
      faults: others.map(({ url, params }) => `${url} ${params} is still in the queue`),
      toDeleted: gone.map(({ params }) => params),
    };
  }

  private async openApp(): Promise<void> {
    await TestBed.inject(Connection).watch();
    await TestBed.inject(HistoryService).go('authenticate.login');
    TestBed.inject(LocalStorageService).clearOnLoad();
    await TestBed.inject(LogoutService).restoreAfterKill();
    TestBed.inject(InterruptedPhotos).listen();
    await TestBed.inject(OfflineModeService).setUpOfflineDatabase();
  }

  private async send(request: HttpRequest<unknown>) {
    if (!this.hasSignal) return this.mishaps.noSignal(request);
    const answer = async () => {
      this.busy++;
      if (!this.isUndisturbed && !this.wholeActions.size)
        this.othersTurn = Promise.all([this.othersTurn, this.beforeAnswer()]);
      return this.othersTurn.then(() => this.server.answer(request)).finally(() => this.busy--);
    };
    return this.mishaps.run(request, answer, () => this.setSignal(false));
  }

  private providers() {
    const { life } = this;
    const provide = <T>(token: ProviderToken<T>, useValue: Partial<T>) => ({ provide: token, useValue });
    // Before a body is made whole with what others have stored.
    const wholeActions = (this.wholeActions = new Set());
    const note: HttpInterceptorFn = (request, next) => {
      if (this.hasSignal) this.onRequest(request);
      if (request.context.get(REST)) wholeActions.add(request);
      return next(request).pipe(finalize(() => wholeActions.delete(request)));
    };
    const network: DeviceNetwork = {
      connectionType: async () => (this.hasSignal ? 'cellular' : 'none'),
      onChange: (callback) => {
        this.tellSignal = callback;
        return () => undefined;
      },
    };
    return [
      importProvidersFrom(UIRouterModule.forRoot({ states, useHash: true })),
      provideHttpClient(
        withInterceptors([
          replyCheckStep,
          tokenStep,
          responseInterceptor,
          note,
          wholeBodyStep,
          timeLimitStep,
        ]),
      ),
      provideRecordReads(),
      provideSync(),
      provide(HttpBackend, { handle: (request) => from(life.step(() => this.send(request))) }),
      provide(LocalSql, {
        open: async () => life.mortal(this.sql),
        openBriefly: (_, work) => work(life.mortal(this.marks)),
      }),
      provide(DeviceFiles, this.deviceFiles(life)),
      provide(DeviceNetwork, network),
      provide(DeviceCamera, { takePhoto: async () => this.picture, onRestoredPhoto: () => undefined }),
      provide(ModalService, this.dialogs()),
    ];
  }

  private deviceFiles(life: AppLife): Partial<DeviceFiles> {
    const { files } = this;
    const place = ({ name }: DeviceFolder, file: string) => `${name}/${file}`;
    return {
      makeFolder: async () => undefined,
      removeFolder: async () => undefined,
      list: async ({ name }) =>
        [...files.keys()]
          .filter((key) => key.startsWith(`${name}/`))
          .map((key) => key.slice(name.length + 1)),
      readText: async (folder, name) =>
        files.get(place(folder, name)) ?? Promise.reject(new FileMissingError(name)),
      writeText: (folder, name, text) => life.step(async () => void files.set(place(folder, name), text)),
      remove: (folder, name) =>
        life.step(async () => {
          if (!files.delete(place(folder, name))) throw new FileMissingError(name);
        }),
    };
  }

  /** A user who reads each message and closes it at once. */
  private dialogs(): Partial<ModalService> {
    const closed = <R>(value: R) => {
      const dialog = new DialogHandle<R>();
      dialog.close(value);
      return dialog;
    };
    return {
      openImageSelect: () => closed<ImageSource>(1),
      openSyncModal: () => new DialogHandle(),
      openErrorModal: () => closed<void>(undefined),
      openOfflineNotice: () => closed<void>(undefined),
      openNotificationModal: () => closed<void>(undefined),
      openSaveModal: () => undefined,
      openMessage: <R>() => closed(this.answer() as R),
    };
  }
}
