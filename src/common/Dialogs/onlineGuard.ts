import { inject, Injectable } from '@angular/core';
import { NetworkService } from '@/common/Utils/networkService';
import { ModalService } from './modalService';

/** For whatever needs the server: `if (!this.guard.onlineOrNotice()) return;` */
@Injectable({ providedIn: 'root' })
export class OnlineGuard {
  private readonly network = inject(NetworkService);
  private readonly modals = inject(ModalService);

  onlineOrNotice(): boolean {
    if (!this.network.isOfflineApp()) return true;
    this.modals.openOfflineNotice();
    return false;
  }
}
