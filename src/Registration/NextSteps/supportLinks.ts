/*
 * Offers a phone link and a contact page, both built from constants of the wiring.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { digitsOf } from '@/common/Widgets/phone/phoneFilter';
import { contactPage, supportPhone } from '@/wiring/makers';

@Component({
  selector: 'sv-support-links',
  template: `
    <p>
      Questions? Call <a [href]="call">{{ phone }}</a>
    </p>
    <a class="svSignInLink" target="_blank" [href]="contactPage">Contact Us</a>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupportLinks {
  protected readonly phone = supportPhone;
  /**
   * The link gets what digitsOf makes of the number, while the text shows the number as the wiring
   * has it.
   */
  protected readonly call = `tel:${digitsOf(supportPhone)}`;
  protected readonly contactPage = contactPage;
}
