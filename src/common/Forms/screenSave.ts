import { computed, ErrorHandler, inject, Injectable, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { TransitionService } from '@uirouter/angular';
import { filter, firstValueFrom, map, merge, NEVER, switchMap, timer } from 'rxjs';
import { NobodySignedIn, SignedInUser } from '@/common/Account/signedInUser';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';
import { RequestFailure, toFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { pause } from '@/common/Utils/pause';
import { endTyping } from './endTyping';

/** The steps of a save, in their order. `saved` is the server's reply; a queued write has none. */
export interface SaveSteps<R> {
  /** Questions and validation. It tells the user why when it gives false. */
  check?: () => boolean | Promise<boolean>;
  write: () => Promise<SaveResult<R>>;
  /** Work that belongs to the write, so it also runs when the screen is gone. */
  afterWrite?: (saved: R | undefined) => unknown;
  /** Updates the screen and the active record. Skipped when the screen is gone. */
  update?: (saved: R | undefined) => unknown;
  /** For a way out that needs the server. It tells the user what became of the save when it gives false. */
  mayLeave?: () => boolean;
  /** Navigates. Skipped when the screen is gone. Without it the screen stays and shows the save mark. */
  leave?: (saved: R | undefined) => unknown;

  /** On the cover; "Saving" by default. */
  busyText?: string;
  /** Markup for the error dialog. The screen stays, with what was typed. */
  failureText?: string | ((failure: RequestFailure) => string);
}

const signedOutText =
  'The user who opened this page is no longer signed in.<br><br>' +
  'Sign in as that user on another tab, then try again.';

/** A browser may never tell that no picture was chosen. */
const longestArrival = 15_000;
/** Without a signal the cache answers soon, and a reply that was on its way doesn't come any more. */
const longestReadOffline = 3_000;

interface Run {
  busyText: string | (() => string);
  userAccessId: string | undefined;
}

/**
 * How every signed-in screen saves or deletes:
 *
 *     saving.run({ check: () => this.isValid(), write: () => table.save(id, record), leave: () => history.goBack() });
 *
 * From the first tap to the end, further taps are ignored, the frame is covered and back does nothing. A log-out can
 * still take the screen away, and so can a push notification or a deep link where nothing was typed; the next screen
 * isn't held up then.
 */
@Injectable({ providedIn: 'root' })
export class ScreenSave {
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogOpener);
  private readonly online = inject(OnlineGuard);
  private readonly errors = inject(ErrorHandler);
  private readonly user = inject(SignedInUser);

  /** The run of the screen on show. */
  private readonly current = signal<Run | undefined>(undefined);
  /** Who has opened that screen. At a desk somebody else may sign in since, on another tab. */
  private openedBy = this.user.find()?.userAccessId;
  private lastScreenChange: Promise<unknown> = Promise.resolve();
  private readonly arriving = new Set<Promise<unknown>>();
  /** How many have begun. What was read before the last one may be outdated. */
  runs = 0;

  readonly busy = computed(() => this.current() !== undefined);
  readonly busyText = computed(() => {
    const text = this.current()?.busyText ?? '';
    return typeof text === 'string' ? text : text();
  });
  private readonly drawnBusy = toObservable(this.busy);
  private readonly lostSignal = toObservable(inject(NetworkService).online).pipe(
    switchMap((online) => (online ? NEVER : timer(longestReadOffline))),
    map(() => {
      throw new RequestFailure('offline', 0, 'The signal was lost');
    }),
  );

  constructor() {
    const transitions = inject(TransitionService);
    transitions.onBefore({}, (change) => {
      // The browser's back button; the router puts the URL back.
      if (this.busy() && change.options().source === 'url') return false;
      this.lastScreenChange = change.promise.catch(() => undefined);
      return true;
    });
    const openScreen = () => {
      this.current.set(undefined);
      this.openedBy = this.user.find()?.userAccessId;
      this.arriving.clear();
    };
    transitions.onSuccess({}, openScreen, { priority: screenChangeOrder.frame });
  }

  /** Never rejects: a failure is told to the user. */
  run<R>(steps: SaveSteps<R>): Promise<void> {
    return this.cover(steps.busyText ?? 'Saving', async (run) => {
      if (!this.mayWrite()) return;
      if (this.arriving.size) await this.arrived();
      if (steps.check && !(await steps.check())) return;
      const result = await this.write(run, steps);
      if (result.outcome === 'failed') return this.tellFailure(result.failure, steps.failureText);
      if (!this.user.is(run.userAccessId)) return;

      const saved = result.outcome === 'saved' ? result.data : undefined;
      await steps.afterWrite?.(saved);
      await this.onScreen(run, () => steps.update?.(saved));
      let isRefused = false;
      await this.onScreen(run, () => {
        isRefused = steps.mayLeave?.() === false;
        return isRefused || steps.leave?.(saved);
      });
      if (isRefused) return;
      if (result.outcome === 'queued') this.modals.openSaveModal('queued');
      else if (!steps.leave) await this.onScreen(run, () => this.modals.openSaveModal());
    });
  }

  /** For what is still on its way into the form, such as a photo: a save on this screen waits for it. */
  waitFor(arrival: Promise<unknown>): void {
    const forget = () => this.arriving.delete(arrival);
    this.arriving.add(arrival);
    arrival.then(forget, forget);
  }

  /** For a way out that takes the form's values along. */
  async arrived(): Promise<void> {
    const arrivals = [...this.arriving];
    await Promise.race([Promise.allSettled(arrivals), pause(longestArrival)]);
    // What hangs holds up only one save.
    for (const arrival of arrivals) this.arriving.delete(arrival);
  }

  /** For what is sent outside `run`, such as an e-mail. It tells the user why when it gives false. */
  mayWrite(): boolean {
    const isSame = this.user.is(this.openedBy);
    if (!isSame) this.modals.openErrorModal(signedOutText);
    return isSame;
  }

  /** The same protection for a way out that writes no record but has to wait first. It stays if `wait` gives false. */
  leaveAfter(
    wait: () => Promise<boolean | void>,
    leave: () => unknown,
    busyText: Run['busyText'] = 'Loading',
  ): Promise<void> {
    return this.cover(busyText, async (run) => {
      if ((await wait()) !== false) await this.onScreen(run, leave);
    });
  }

  /**
   * Covers a read that comes before a question or another screen, or the user would begin something else meanwhile.
   * A read that fails, or gets no answer since the signal is gone, gives what `otherwise` does; without that this fails
   * too. When the screen is gone or busy, it fails with DialogDismissed.
   */
  async readFirst<T>(read: () => Promise<T>, otherwise?: () => T): Promise<T> {
    let reading: Promise<T> | undefined;
    let isOnScreen = false;
    await this.leaveAfter(
      async () =>
        void (await Promise.allSettled([(reading = firstValueFrom(merge(read(), this.lostSignal)))])),
      () => (isOnScreen = true),
    );
    if (!reading || !isOnScreen) throw new DialogDismissed();
    return otherwise ? reading.catch(otherwise) : reading;
  }

  /** Resolves once no save is under way, and the page shows what the last one has led to. */
  async ended(): Promise<void> {
    await firstValueFrom(this.drawnBusy.pipe(filter((busy) => !busy && !this.busy())));
  }

  private async cover(busyText: Run['busyText'], work: (run: Run) => Promise<void>): Promise<void> {
    if (this.busy()) return;
    endTyping();
    const run = { busyText, userAccessId: this.user.find()?.userAccessId };
    this.current.set(run);
    this.runs++;
    const releaseDialogs = this.dialogs.holdOpen();
    try {
      await work(run);
    } catch (error) {
      if (error instanceof DialogDismissed) return;
      this.errors.handleError(error);
      this.online.showFailure(toFailure(error), 'Something went wrong. Please try again.');
    } finally {
      releaseDialogs();
      if (this.current() === run) this.current.set(undefined);
    }
  }

  /** A write that throws has failed, as when a request that it depends on fails. */
  private async write<R>(run: Run, steps: SaveSteps<R>): Promise<SaveResult<R>> {
    try {
      // After a log-out during the check, it could go out under the next user's token.
      if (!this.user.is(run.userAccessId)) throw new NobodySignedIn('The user has logged out');
      return await steps.write();
    } catch (error) {
      return { outcome: 'failed', failure: toFailure(error) };
    }
  }

  private tellFailure(
    failure: RequestFailure,
    text: SaveSteps<unknown>['failureText'] = 'Your changes could not be saved. Please try again.',
  ) {
    return this.online.showFailure(failure, typeof text === 'string' ? text : text(failure)).result;
  }

  /** Waits for a change of screen that is under way, which a navigation from here would cancel. */
  private async onScreen(run: Run, step: () => unknown): Promise<void> {
    await this.lastScreenChange;
    if (this.current() === run) await step();
  }
}
