/*
 * Shows an icon button that opens an error dialog with the account's minimum profit. Amount and
 * currency are read from the store at the tap, so they are those of the price loaded by then.
 * Nothing here checks the profit: whoever places the warning decides when it appears.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { msg } from '@/common/Utils/msg';
import { Icon } from '@/common/Widgets/icon/icon';
import { JanitorialStore } from './janitorialStore';

/** Stands beside a price whose profit is below the account's minimum, and says so when tapped. */
@Component({
  selector: 'sv-min-profit-warning',
  template: `
    <button matIconButton [attr.aria-label]="'Warning: ' + about()" (click)="showErrorModal()">
      <sv-icon name="error" />
    </button>
  `,
  styles: ':host { --mat-icon-button-icon-color: var(--sv-danger); }',
  imports: [Icon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MinProfitWarning {
  /**
   * Completes the button's accessible name, as the icon has no text that tells several warnings
   * apart.
   */
  readonly about = input.required<string>();
  private readonly store = inject(JanitorialStore);
  private readonly modals = inject(ModalService);

  protected showErrorModal(): void {
    const minimum = `${this.store.currencySymbol()}${this.store.minProfit()}`;
    this.modals.openErrorModal(msg`Does not meet ${minimum} min. profit`);
  }
}
