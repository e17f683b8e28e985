import { inject, Injectable, Injector } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';

/** Sends what waits on the phone before something is done that has to include it. */
@Injectable({ providedIn: 'root' })
export class SendFirst {
  private readonly injector = inject(Injector);
  private readonly modals = inject(ModalService);

  /** If something still waits after a sync, the question decides. Gives whether to go on. */
  async run(isWaiting: () => Promise<boolean>, question: string): Promise<boolean> {
    if (!(await isWaiting())) return true;
    const { SyncService } = await import('./syncService');
    await this.injector.get(SyncService).sync();
    return !(await isWaiting()) || this.modals.openOkCancelModal(question).result;
  }
}
