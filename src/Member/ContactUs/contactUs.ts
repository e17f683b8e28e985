/*
 * Turns the support phone number and email address into tel: and mailto: addresses and hands them
 * to the device. Title and selected tab go to the surrounding frame once, on construction, so
 * nothing here has to be called in a certain order.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { BrowserService } from '@/common/Utils/browserService';
import { Icon } from '@/common/Widgets/icon/icon';
import { openOutside } from '@/device/openOutside';
import { supportEmail, supportPhone } from '@/wiring/makers';

@Component({
  selector: 'sv-contact-us',
  templateUrl: './contactUs.html',
  styleUrl: './contactUs.scss',
  imports: [Icon, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactUsController {
  private readonly user = inject(SignedInUser);
  protected readonly canCall = inject(BrowserService).isMobileApp();
  protected readonly phone = supportPhone;
  protected readonly email = supportEmail;

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { displayNav: true, selectedTab: 'contactUs' },
      headerContent: { template: 'Contact Sparvik', class: 'basicTitle' },
    });
  }

  protected call(): void {
    // Drops all but digits and the plus sign: a number written as (800) 555-0142 is dialled as
    // tel:8005550142.
    openOutside(`tel:${this.phone.replace(/[^\d+]/g, '')}`);
  }

  /** The subject tells who is writing, and from which company. */
  protected write(): void {
    const { firstName = '', lastName = '', companyname = '' } = this.user.record;
    // Name and company are encoded separately, so that an & or # in a company's name can't cut the
    // subject short.
    const subject = `${encodeURIComponent(`${firstName} ${lastName}`)} - ${encodeURIComponent(companyname)}`;
    openOutside(`mailto:${this.email}?subject=${subject}`);
  }
}
