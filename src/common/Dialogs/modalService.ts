import { ApplicationRef, inject, Injectable } from '@angular/core';
import { msg } from '@/common/Utils/msg';
import { offlineTextConst } from '@/wiring/offlineTextConst';
import type { DialogHandle } from './dialogHandle';
import { DialogOpener, type DialogSettings } from './dialogOpener';
import type { EditItemNameData } from './editItemName/editItemName';
import type { ImageSource } from './imageSelect/imageSelectDialog';
import type { MapParameters } from './map/mapParameters';
import type { MessageDialogData } from './message/messageDialog';
import type { TextInputOptions } from './textInput/textInput';

const noticeTime = 2000;
const loadMessageDialog = async () => (await import('./message/messageDialog')).MessageDialog;

type MessageSettings = Pick<DialogSettings, 'escape' | 'dimmed' | 'focus'>;

interface Labels {
  okLabel?: string;
  cancelLabel?: string;
}

/**
 * The standard dialogs. Messages are markup: build them with `msg` when they hold names or other data.
 * Openers that must wait go on with the handle's `result`.
 */
@Injectable({ providedIn: 'root' })
export class ModalService {
  private readonly dialogs = inject(DialogOpener);

  constructor() {
    // Fetched early: the dialog that says that the connection is gone can't be fetched without one.
    void inject(ApplicationRef)
      .whenStable()
      .then(() => this.dialogs.fetch(loadMessageDialog))
      .catch(() => undefined);
  }

  openErrorModal(errorMessage: string, windowClass?: string, settings?: MessageSettings): DialogHandle {
    const data = { message: errorMessage, buttons: [{ label: 'OK' }] };
    return this.openMessage(windowClass || 'errorModalDialog', data, settings);
  }

  /** For an action that needs the server, tried in the phone app without a connection. `remark` is markup. */
  openOfflineNotice(remark?: string): DialogHandle {
    const message = remark ? `${offlineTextConst}<br>${remark}` : offlineTextConst;
    return this.openErrorModal(message, 'errorModalDialog notAvailableOffline');
  }

  async openConfirmModal(
    message: string,
    windowClass?: string,
    options: { buttonText?: string; dimmed?: boolean } = {},
  ): Promise<void> {
    const buttons = [{ label: options.buttonText || 'OK' }];
    await this.openMessage(windowClass || 'confirmModal', { message, buttons }, options).result;
  }

  openOkCancelModal(message: string, windowClass = '', labels: Labels = {}): DialogHandle<boolean> {
    return this.openMessage(`okCancelModal ${windowClass}`, {
      message,
      buttons: [
        { label: labels.cancelLabel || 'Cancel', value: false, secondary: true },
        { label: labels.okLabel || 'OK', value: true },
      ],
    });
  }

  /** Asks before something passes from one person to another; the names are shown as they are. */
  openChangeAssignmentModal(
    message: string,
    fromName: string,
    toName: string,
    windowClass = '',
    labels: Labels = {},
  ): DialogHandle<boolean> {
    const change = msg`<br><br>From: <b>${fromName}</b><br>To: <b>${toName}</b>`;
    return this.openOkCancelModal(message + change, `changeAssignmentModal ${windowClass}`, labels);
  }

  /** "submitForm" when the user wants to go to the record that has the name already. */
  openDuplicateCustomerModal(
    errorMessage: string,
    linkName: string,
    windowClass?: string,
  ): DialogHandle<'submitForm' | undefined> {
    return this.openMessage(windowClass || 'duplicateCustomerModalDialog', {
      message: errorMessage,
      link: { label: linkName, value: 'submitForm' },
      buttons: [{ label: 'OK' }],
    });
  }

  /** A toast: a short message without buttons that closes itself. */
  openNotificationModal(message: string, windowClass?: string): DialogHandle {
    return this.openMessage(windowClass || 'notificationModal', { message, closesAfter: noticeTime });
  }

  /** A toast that stays until its opener closes it. */
  openLastingNotification(message: string, windowClass?: string): DialogHandle {
    return this.openMessage(windowClass || 'notificationModal', { message });
  }

  /** Confirms a save with a check mark, and says so when the change is only queued. */
  openSaveModal(outcome: 'saved' | 'queued' = 'saved'): void {
    const message = outcome === 'queued' ? 'Saved on this phone,<br>will be sent later' : undefined;
    this.openMessage('saveModal', { message, icon: 'check_circle', closesAfter: noticeTime });
  }

  openLoadingModal(): DialogHandle {
    const data: MessageDialogData = { message: 'Loading...', icon: 'sync', busy: true };
    // A second Enter would send a form twice.
    return this.openMessage('loadingModal', data, { focus: 'dialog' });
  }

  /** Stays until its opener closes it: nothing should be tapped while a sync runs. */
  openSyncModal(): DialogHandle {
    return this.openMessage('syncModal', { message: 'syncing', icon: 'sync', busy: true });
  }

  /** A message with buttons of the caller's own. One without any interrupts nobody who types. */
  openMessage<R = void>(
    windowClass: string,
    data: MessageDialogData,
    settings: MessageSettings = {},
  ): DialogHandle<R> {
    const { escape, dimmed, focus = data.buttons ? undefined : 'typing' } = settings;
    return this.dialogs.openMessage(loadMessageDialog, {
      windowClass,
      data,
      escape,
      dimmed,
      focus,
      lasting: data.busy,
    });
  }

  openImageSelect(): DialogHandle<ImageSource> {
    const load = async () => (await import('./imageSelect/imageSelectDialog')).ImageSelectDialog;
    return this.dialogs.open(load, { windowClass: 'imageSelectModal' });
  }

  /** A building on the map, found by its address, or the place of a check-in. */
  openMapModal(parameters: MapParameters): DialogHandle {
    const load = async () => (await import('./map/mapModal')).MapModalController;
    return this.dialogs.open(load, { windowClass: 'mapDialog', data: parameters });
  }

  /** The new name, or false on "Cancel". */
  openEditItemNameModal(data: EditItemNameData): DialogHandle<string | false> {
    const load = async () => (await import('./editItemName/editItemName')).EditItemNameCtrl;
    return this.dialogs.open(load, { windowClass: 'editItemNameModal', data });
  }

  /** The text entered, or null on "Cancel". */
  openTextInputModal(options: TextInputOptions): DialogHandle<string | null> {
    const load = async () => (await import('./textInput/textInput')).TextInputModalController;
    return this.dialogs.open(load, { windowClass: 'textInputModal', data: options, escape: true });
  }
}
