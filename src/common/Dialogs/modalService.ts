import { inject, Injectable } from '@angular/core';
import { offlineTextConst } from '@/wiring/texts';
import type { DialogHandle } from './dialogHandle';
import { DialogOpener } from './dialogOpener';
import type { ImageSource } from './imageSelect/imageSelectDialog';
import type { MessageDialogData } from './message/messageDialog';

const noticeTime = 2000;

/**
 * The standard dialogs. Messages are markup: build them with `msg` when they hold names or other data.
 * Openers that must wait go on with the handle's `result`.
 */
@Injectable({ providedIn: 'root' })
export class ModalService {
  private readonly dialogs = inject(DialogOpener);

  openErrorModal(errorMessage: string, windowClass?: string): DialogHandle {
    return this.openMessage(windowClass || 'errorModalDialog', {
      message: errorMessage,
      buttons: [{ label: 'OK' }],
    });
  }

  /** For an action that needs the server, tried in the phone app without a connection. */
  openOfflineNotice(): DialogHandle {
    return this.openErrorModal(offlineTextConst, 'errorModalDialog notAvailableOffline');
  }

  async openConfirmModal(message: string, windowClass?: string, buttonText = 'OK'): Promise<void> {
    const buttons = [{ label: buttonText }];
    await this.openMessage(windowClass || 'confirmModal', { message, buttons }).result;
  }

  openOkCancelModal(
    message: string,
    windowClass = '',
    labels: { okLabel?: string; cancelLabel?: string } = {},
  ): DialogHandle<boolean> {
    return this.openMessage(`okCancelModal ${windowClass}`, {
      message,
      buttons: [
        { label: labels.cancelLabel || 'Cancel', value: false, secondary: true },
        { label: labels.okLabel || 'OK', value: true },
      ],
    });
  }

  /** A short word that needs no answer and goes away by itself. */
  openNotificationModal(message: string, windowClass?: string): DialogHandle {
    return this.openMessage(windowClass || 'notificationModal', { message, closesAfter: noticeTime });
  }

  /** A notice that stays until its opener closes it. */
  openLastingNotification(message: string, windowClass?: string): DialogHandle {
    return this.openMessage(windowClass || 'notificationModal', { message });
  }

  openSaveModal(): void {
    this.openMessage('saveModal', { icon: 'check_circle', closesAfter: noticeTime });
  }

  openLoadingModal(): DialogHandle {
    return this.openMessage('loadingModal', { message: 'Loading...', icon: 'sync', busy: true });
  }

  openImageSelect(): DialogHandle<ImageSource> {
    return this.dialogs.open(
      async () => (await import('./imageSelect/imageSelectDialog')).ImageSelectDialog,
      { windowClass: 'imageSelectModal' },
    );
  }

  /** A message with buttons of the caller's own; the standard ones are above. */
  openMessage<R = void>(windowClass: string, data: MessageDialogData): DialogHandle<R> {
    const load = async () => (await import('./message/messageDialog')).MessageDialog;
    return this.dialogs.open(load, { windowClass, data, escape: data.escape });
  }
}
