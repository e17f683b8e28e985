import { inject, Injectable } from '@angular/core';
import { RejectType, TransitionService } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { AppEvents } from '@/common/Utils/appEvents';

/**
 * Says why a tap opens nothing. A browser fetches the code of a screen or dialog when that is first opened, unless
 * it has had the time to copy the whole app.
 */
@Injectable({ providedIn: 'root' })
export class MissingCode {
  private readonly transitions = inject(TransitionService);
  private readonly events = inject(AppEvents);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);

  listen(): void {
    this.events.on('dialogNotOpened', () => this.tell());
    this.transitions.onError({}, (change) => {
      if (change.error().type === RejectType.ERROR) this.tell();
    });
  }

  private tell(): void {
    if (this.online.onlineOrNotice())
      this.modals.openErrorModal('This could not be opened. Please try again.');
  }
}
