import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/angular';
import { LoginService } from '@/common/Account/loginService';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { DeviceFiles } from '@/device/deviceFiles';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { OfflineReads } from './offlineReads';
import { RefusalNotice } from './refusalNotice';
import { RequestReplay } from './requestReplay';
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
  private readonly replay = inject(RequestReplay);
  private readonly uploaders = inject(UPLOADERS, { optional: true }) ?? [];
  private readonly reads = inject(OfflineReads);
  private readonly files = inject(DeviceFiles);
  private readonly refusals = inject(RefusalNotice);
  private readonly events = inject(AppEvents);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly states = inject(StateService);
  private running?: Promise<void>;

  /**
   * Right after a sign-in the server session is fresh; otherwise it is opened again, since a sign-in made
   * offline never did. A second sync joins the one that runs.
   */
  sync(afterSignIn = false): Promise<void> {
    if (!this.browser.isMobileApp() || !this.login.isLoggedIn()) return Promise.resolve();
    this.running ??= this.run(afterSignIn).finally(() => (this.running = undefined));
    return this.running;
  }

  private async run(afterSignIn: boolean): Promise<void> {
    this.showSyncModal();
    try {
      await this.phase('Error: Failed to sync requests or session', [
        this.replay.syncRequests(),
        afterSignIn ? undefined : this.login.setSession(),
      ]);
      await this.phase(
        'Error: Failed to sync tickets/inspections',
        this.uploaders.map((uploader) => uploader.sync()),
      );
      await Promise.all([this.cacheQueries(), this.deleteCachedPDFs()]);
    } catch {
      this.database.logError('Error: Sync failed');
    }
    this.events.emit('syncComplete');
    await this.refusals.show();
  }

  private async phase(failureText: string, tasks: unknown[]): Promise<void> {
    try {
      await Promise.all(tasks);
    } catch (error) {
      this.database.logError(failureText);
      throw error;
    }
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

  /** The dialog goes away with the sync; a list that may have changed is then read again. */
  private showSyncModal(): void {
    const dialog = this.modals.openSyncModal();
    const stop = this.events.on('syncComplete', () => dialog.close());
    dialog.result
      .then(() => this.reloadScreen())
      .catch(() => undefined)
      .finally(stop);
  }

  private async reloadScreen(): Promise<void> {
    const screen = this.states.current as { reloadOnSync?: boolean };
    if (!screen.reloadOnSync) return;
    // Otherwise the next step back would lead to this very screen.
    this.history.setNoHistory();
    await this.states.reload();
  }
}
