import { inject, Injectable, Injector } from '@angular/core';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { keepAppFiles } from '@/offline/keepAppFiles';
import { LocalRows } from '@/offline/localRows';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import { RequestQueue } from '@/offline/requestQueue';

/** Gets the phone app ready to work without a connection. */
@Injectable({ providedIn: 'root' })
export class OfflineModeService {
  private readonly injector = inject(Injector);
  private readonly database = inject(OfflineDatabaseService);
  private readonly queue = inject(RequestQueue);
  private readonly rows = inject(LocalRows);
  private readonly browser = inject(BrowserService);
  private readonly screen = inject(CurrentScreen);
  private readonly network = inject(NetworkService);

  /** Opens the database ahead of its first use. Only the phone app has one. */
  async setUpOfflineDatabase(): Promise<void> {
    if (!this.browser.isMobileApp()) return;
    if (this.screen.isSignedIn()) keepAppFiles();
    await this.database.open();
    await this.resumeSync();
  }

  /** A page that is opened again with a connection sees neither a sign-in nor a signal that comes back. */
  private async resumeSync(): Promise<void> {
    if (!this.network.isOnline() || !this.database.owner() || !(await this.hasWaitingWork())) return;
    const { SyncService } = await import('./syncService');
    void this.injector.get(SyncService).sync();
  }

  private async hasWaitingWork(): Promise<boolean> {
    if (await this.queue.hasChanges(this.database.owner())) return true;
    const { UPLOADERS } = await import('./uploader');
    const tables = this.injector.get(UPLOADERS).flatMap((uploader) => uploader.tables);
    const rows = await Promise.all(tables.map((table) => this.rows.findWaiting(table)));
    return rows.flat().length > 0;
  }
}
