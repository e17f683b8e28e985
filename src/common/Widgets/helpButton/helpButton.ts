/*
 * Draws an icon button that hands its message to the modal service when it is tapped. Nothing here
 * waits for the dialog's outcome or passes it on.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { Icon } from '../icon/icon';

/** A help icon that opens a short explanation: `<sv-help-button about="HWD" message="Hard Water Deposits" />` */
@Component({
  selector: 'sv-help-button',
  template: `
    <button type="button" matIconButton [attr.aria-label]="'Help: ' + about()" (click)="show()">
      <sv-icon name="help" />
    </button>
  `,
  styles: `
    :host {
      display: inline-grid;
      flex: none;
      place-items: center;
      width: var(--sv-touch);
      height: var(--sv-touch);
      --mat-icon-button-icon-color: var(--sv-accent);
    }
  `,
  imports: [Icon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HelpButton {
  /** Names the button for screen readers. */
  readonly about = input.required<string>();
  /** Markup. */
  readonly message = input.required<string>();
  /**
   * Optional: when it isn't set, undefined is handed to the modal service.
   */
  readonly windowClass = input<string>();

  private readonly modals = inject(ModalService);

  protected show(): void {
    // Either outcome of the dialog means the same here. Without the catch, a rejected promise
    // would be reported as an unhandled rejection.
    this.modals.openConfirmModal(this.message(), this.windowClass()).catch(() => undefined);
  }
}
