import { inject, Injectable, Injector } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { BrowserService } from '@/common/Utils/browserService';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import { RefusalNotice } from '@/offline/refusalNotice';
import { RequestQueue } from '@/offline/requestQueue';
import { wasRefused } from '@/offline/sendFailures';
import { api } from '@/wiring/settings';

/** Sends what waits on the phone before something is done that has to include it. */
@Injectable({ providedIn: 'root' })
export class SendFirst {
  private readonly injector = inject(Injector);
  private readonly modals = inject(ModalService);
  private readonly browser = inject(BrowserService);
  private readonly database = inject(OfflineDatabaseService);
  private readonly queue = inject(RequestQueue);
  private readonly refusals = inject(RefusalNotice);

  /**
   * If something still waits after a sync, the question decides. Gives whether to go on. `isWaiting` hears whether that has
   * ended, since it may go on with pictures.
   */
  async run(isWaiting: (isSynced: boolean) => Promise<boolean>, question: string): Promise<boolean> {
    if (!(await isWaiting(true))) return true;
    const { SyncService } = await import('./syncService');
    const isSynced = await this.injector.get(SyncService).sync();
    if (!(await isWaiting(isSynced))) return true;
    // It tells which were refused, and would open behind the question.
    await this.refusals.show();
    return this.modals.openOkCancelModal(question).result;
  }

  /**
   * The whole queue, for what the server makes from many records. What was refused before doesn't count: its author was
   * told, and the phone shows the server's value again.
   */
  runQueue(question: string): Promise<boolean> {
    let due: ReadonlySet<number> | undefined;
    return this.run(async () => {
      const changes = await this.changes();
      due ??= new Set(changes.filter((change) => !wasRefused(change)).map(({ id }) => id));
      return changes.some(({ id }) => due!.has(id));
    }, question);
  }

  /** Without its database the app works as the web site does. */
  private async changes() {
    if (!this.browser.isMobileApp()) return [];
    return this.queue.changesIn(this.database.owner(), [api]).catch(() => []);
  }
}
