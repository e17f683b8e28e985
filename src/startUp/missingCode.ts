import { inject, Injectable } from '@angular/core';
import { RejectType, TransitionService, type Transition } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { runOnce } from '@/common/Utils/runOnce';
import { hasNewVersion } from './newVersion';
import { ScreenAfterReload } from './screenAfterReload';

/**
 * Says why a tap opens nothing. A browser fetches the code of a screen or dialog when that is first opened, unless
 * it has had the time to copy the whole app. Once a new version is out, that code is gone.
 */
@Injectable({ providedIn: 'root' })
export class MissingCode {
  private readonly transitions = inject(TransitionService);
  private readonly events = inject(AppEvents);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly reloaded = inject(ScreenAfterReload);

  listen(): void {
    this.events.on('dialogNotOpened', () => void this.tell());
    this.transitions.onError({}, (change) => {
      if (change.error().type === RejectType.ERROR) void this.tell(change);
    });
  }

  private readonly tell = runOnce(async (change?: Transition) => {
    if (!this.online.onlineOrNotice()) return;
    if (await hasNewVersion()) await this.offerNewVersion(change);
    else this.modals.openErrorModal('This could not be opened. Please try again.');
  });

  private async offerNewVersion(change?: Transition): Promise<void> {
    const message = 'There is a new version of the app.<br>Loading it discards unsaved changes.';
    const labels = { okLabel: 'Load', cancelLabel: 'Not Now' };
    const isWanted = await this.modals.openOkCancelModal(message, '', labels).result.catch(() => false);
    if (isWanted) this.reloaded.load(this.history.leaveForReload(change));
  }
}
