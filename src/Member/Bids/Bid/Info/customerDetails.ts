/*
 * Shows a button that folds the name, address and contacts of a customer in and out. The details
 * are created only while it is open, so a folded card costs little. Their rows come from
 * customerContacts and therefore carry no links.
 */
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import { ContactBoxes } from '@/domain/Customers/contacts/contactBoxes';
import type { Customer } from '@/domain/Customers/customer';
import { customerContacts } from './contactRows';
import { PlaceAddress } from './placeAddress';

/** The customer behind a bid's building; folded away until it is wanted. */
@Component({
  selector: 'sv-customer-details',
  template: `
    <button type="button" class="svRow" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
      {{ kind() }} Info
      <sv-icon name="keyboard_arrow_down" />
    </button>
    @if (isOpen()) {
      <dl class="svFacts">
        <dt>Name</dt>
        <dd>{{ customer().name }}</dd>
        <dt>Address</dt>
        <dd><sv-place-address [place]="customer()" /></dd>
      </dl>
      <sv-contact-boxes [boxes]="contacts()" />
    }
  `,
  styles: `
    .svRow {
      justify-content: space-between;
      font-weight: 600;
    }
    [aria-expanded='true'] sv-icon {
      transform: rotate(180deg);
    }
    dl {
      padding: var(--sv-space-4);
      border-bottom: 1px solid var(--sv-line);
    }
  `,
  imports: [ContactBoxes, Icon, PlaceAddress],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerDetails {
  readonly customer = input.required<Customer>();
  /**
   * Only the word in front of "Info" on the button; it has no influence on the details.
   */
  readonly kind = input.required<string>();

  protected readonly isOpen = signal(false);
  /**
   * Only the open part of the template reads this, so nothing is computed before the first
   * opening. After that it follows the customer input.
   */
  protected readonly contacts = computed(() => customerContacts(this.customer()));
}
