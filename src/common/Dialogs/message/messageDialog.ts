import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Icon } from '@/common/Widgets/icon/icon';
import type { IconName } from '@/common/Widgets/icon/icons';
import { DialogHandle } from '../dialogHandle';
import { DIALOG_DATA } from '../dialogOpener';

export interface MessageButton {
  label: string;
  value?: unknown;
  /** The secondary one of two buttons. */
  secondary?: boolean;
  /** Runs before the dialog closes. */
  before?: () => void;
}

export interface MessageDialogData {
  /**
   * Shown as markup, made safe: "<br>" breaks a line. Build it with `msg` when it holds data. The save mark has none.
   */
  message?: string;
  icon?: IconName;
  buttons?: MessageButton[];
  /** Milliseconds after which the dialog closes itself. */
  closesAfter?: number;
  /** Shows a progress indicator. */
  busy?: boolean;
  /** Shown below the message, to go there instead. */
  link?: MessageButton;
}

/** Every dialog that says something and offers buttons: error, question, toast, save confirmation, loading. */
@Component({
  selector: 'sv-message-dialog',
  templateUrl: './messageDialog.html',
  imports: [MatButton, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MessageDialog {
  protected readonly handle = inject<DialogHandle<unknown>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as MessageDialogData;

  constructor() {
    if (this.data.closesAfter) setTimeout(() => this.handle.close(undefined), this.data.closesAfter);
  }

  protected answer(button: MessageButton): void {
    try {
      button.before?.();
    } finally {
      this.handle.close(button.value);
    }
  }
}
