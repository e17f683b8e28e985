/*
 * Shows a dialog's heading and, off mobile, a close button. It takes the heading's id from the
 * surrounding DialogHandle but leaves closing to the dialog that uses it, which has to listen to
 * `closed`.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { BrowserService } from '@/common/Utils/browserService';
import { Icon } from '@/common/Widgets/icon/icon';
import { DialogHandle } from '../dialogHandle';

/** Heading of a dialog. On a desktop it carries a close button, which does the same as "Cancel". */
@Component({
  selector: 'sv-dialog-title',
  template: `
    <h2 class="svDialogTitle" [id]="id">{{ text() }}</h2>
    @if (!isMobile) {
      <button type="button" matIconButton aria-label="Close" (click)="closed.emit()">
        <sv-icon name="close" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: start;
      justify-content: space-between;
    }

    button {
      margin: calc(-1 * var(--sv-space-2));
    }
  `,
  imports: [MatIconButton, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DialogTitle {
  readonly text = input.required<string>();
  readonly closed = output<void>();
  /**
   * DialogOpener passes the same id as `ariaLabelledBy`, so the heading must carry it or the
   * window's label would point to nothing.
   */
  protected readonly id = inject(DialogHandle).titleId;
  protected readonly isMobile = inject(BrowserService).isMobile();
}
