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
    if (await this.mustResumeSync()) await this.resumeSync();
    else await this.readAhead();
  }

  /** A page that is opened again with a connection sees neither a sign-in nor a signal that comes back. */
  private async mustResumeSync(): Promise<boolean> {
    return this.network.isOnline() && !!this.database.owner() && (await this.hasWaitingWork());
  }

  private async resumeSync(): Promise<void> {
    const { SyncService } = await import('./syncService');
    void this.injector.get(SyncService).sync();
  }

  /** A sync reads the account's list by itself. */
  private async readAhead(): Promise<void> {
    if (!this.database.owner()) return;
    const { CustomerService } = await import('@/domain/Customers/customerService');
    await this.injector
      .get(CustomerService)
      .readAhead()
      .catch(() => undefined);
  }

  private async hasWaitingWork(): Promise<boolean> {
    if (await this.queue.hasChanges(this.database.owner())) return true;
    const { UPLOADERS } = await import('./uploader');
    const tables = this.injector.get(UPLOADERS).flatMap((uploader) => uploader.tables);
    const rows = await Promise.all(tables.map((table) => this.rows.findWaiting(table)));
    return rows.flat().length > 0;
  }
}
