import { inject, Injectable } from '@angular/core';
import { escapeMarkup } from '@/common/Utils/msg';
import { ModalService } from './modalService';

/** What is wrong with a form. The message is plain text, not markup. */
@Injectable({ providedIn: 'root' })
export class ErrorService {
  private readonly modals = inject(ModalService);

  /** Ends when the user has read it; rejects when it was dismissed with Escape. */
  async openErrorModal(errorMessage: string, customClass = ''): Promise<void> {
    const message = escapeMarkup(errorMessage);
    const windowClass = `errorModal ${customClass}`;
    await this.modals.openMessage(windowClass, { message, buttons: [{ label: 'OK' }] }, { escape: true })
      .result;
  }
}
