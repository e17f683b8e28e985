import { inject, Injectable } from '@angular/core';
import { LoginService } from '@/common/Account/loginService';
import { LogoutService } from '@/common/Account/logoutService';
import { ModalService } from '@/common/Dialogs/modalService';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { DeviceFiles } from '@/device/deviceFiles';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import { keepAppFiles } from '@/offline/keepAppFiles';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import { RefusalNotice } from '@/offline/refusalNotice';
import { RequestReplay } from '@/offline/requestReplay';
import { SyncRun } from '@/offline/syncRun';
import { OfflineReads } from './offlineReads';
import { QuietSync } from './quietSync';
import { UPLOADERS } from './uploader';

/**
 * Brings the server up to date with what was done offline and refills the cache for the next time. Nothing
 * waits for it: callers start it and go on.
 */
@Injectable({ providedIn: 'root' })
export class SyncService {
  private readonly database = inject(OfflineDatabaseService);
  private readonly browser = inject(BrowserService);
  private readonly login = inject(LoginService);
  private readonly screen = inject(CurrentScreen);
  private readonly replay = inject(RequestReplay);
  private readonly quietSync = inject(QuietSync);
  private readonly uploaders = inject(UPLOADERS);
  private readonly reads = inject(OfflineReads);
  private readonly files = inject(DeviceFiles);
  private readonly photos = inject(ImageFiles);
  private readonly refusals = inject(RefusalNotice);
  private readonly events = inject(AppEvents);
  private readonly modals = inject(ModalService);
  private running?: { run: SyncRun; done: Promise<void>; isOrphan: boolean };
  /** Of the web site, while it is being opened. */
  private session = Promise.resolve();

  constructor() {
    // Behind a log-out, it would be opened for the next user.
    inject(LogoutService).finishFirst(() => this.session);
    this.events.on('loggedOut', () => {
      if (!this.running) return;
      this.running.isOrphan = true;
      this.running.run.end();
    });
    // With a signal no full sync is due, and the one that runs may be past that table.
    this.events.on('localRowWritten', () => {
      if (this.running) this.running.run.needsRetry = true;
      else this.quietSync.runSoon(this.database.owner());
    });
  }

  /**
   * Right after a sign-in the server session is fresh; otherwise it is opened again, since a sign-in made
   * offline never did. A second sync joins the one that runs, unless that belongs to a session that has ended.
   * Gives whether it has ended: nobody waits for a picture or a web site that hangs.
   */
  async sync(afterSignIn = false): Promise<boolean> {
    while (this.running?.isOrphan) await this.running.done;
    if (!this.browser.isMobileApp() || !this.isSignedIn()) return true;
    if (this.running) {
      // The one that runs may be past the changes that this one was called for.
      this.running.run.needsRetry = true;
    } else {
      const run = new SyncRun('full', this.database.owner());
      this.running = { run, done: this.runPhases(run, afterSignIn), isOrphan: false };
    }
    const { run, done } = this.running;
    return Promise.race([done.then(() => true), run.isSlow.then(() => false)]);
  }

  /** In a browser a page that is opened again goes on with its token, without a sign-in. */
  private isSignedIn(): boolean {
    return !!this.database.owner() && (this.login.isLoggedIn() || this.screen.isSignedIn());
  }

  private async runPhases(run: SyncRun, afterSignIn: boolean): Promise<void> {
    await this.quietSync.stop();
    this.showSyncModal(run);
    try {
      await this.phase('Error: Failed to sync requests or session', [
        this.replay.syncRequests(run),
        afterSignIn ? undefined : this.openSession(run),
      ]);
      await this.phase(
        'Error: Failed to sync tickets/inspections',
        this.uploaders.map((uploader) => uploader.sync(run)),
      );
      await Promise.all([this.cacheQueries(), this.deleteCachedPDFs(), this.photos.removeOldCopies()]);
    } catch {
      this.database.logError('Error: Sync failed');
    }
    const isOrphan = this.running?.isOrphan;
    this.running = undefined;
    this.events.emit('syncComplete');
    // Only now, so that nobody waits for the sign-in or the sync behind it.
    keepAppFiles();
    if (isOrphan) return;
    this.quietSync.follow(run);
    void this.refusals.show();
  }

  /** The dialog closes when the web site gives no answer in time, and the sync goes on behind the app. */
  private openSession(run: SyncRun): Promise<void> {
    const slow = setTimeout(() => run.onSlow(), requestTimeLimit);
    return (this.session = this.login.setSession().finally(() => clearTimeout(slow)));
  }

  /** Waits for all its tasks even when one fails: the next sync would meet the others still at work. */
  private async phase(failureText: string, tasks: unknown[]): Promise<void> {
    const results = await Promise.allSettled(tasks);
    if (results.some(({ status }) => status === 'rejected')) {
      this.database.logError(failureText);
      throw new Error(failureText);
    }
    if (this.running?.isOrphan) throw new Error('The session has ended');
  }

  /** A read that fails leaves its older answer in the cache. */
  private async cacheQueries(): Promise<void> {
    await Promise.allSettled([
      this.reads.refill(),
      ...this.uploaders.map((uploader) => uploader.cacheQueries()),
    ]);
  }

  /** Reports kept only to be looked at in the system's viewer. */
  private async deleteCachedPDFs(): Promise<void> {
    await this.files.removeFolder({ area: 'cache', name: 'PDFs' }).catch(() => undefined);
  }

  /** It goes away with the sync, at the latest. A list that may have changed reads itself again at that event. */
  private showSyncModal(run: SyncRun): void {
    const dialog = this.modals.openSyncModal();
    void run.isSlow.then(() => dialog.close());
    const stop = this.events.on('syncComplete', () => {
      stop();
      dialog.close();
    });
  }
}
