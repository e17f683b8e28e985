import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { cityStateZip } from '@/common/Filters/cityStateZip';

type Text = string | null | undefined;

/** A janitorial bid as the web site's session holds it. */
export type SessionBid = Partial<
  Record<`report__${'bulidingname' | 'address' | 'city' | 'state' | 'zip'}`, Text>
>;

interface Recipient {
  firstName?: Text;
}

/** Fills the placeholders of a bid's e-mail. */
@Injectable({ providedIn: 'root' })
export class BidEmailService {
  private readonly user = inject(SignedInUser);

  replaceEmailValues(
    text: Text,
    recipient: Recipient,
    phone: Text,
    companyName: Text,
    bid: SessionBid,
  ): string {
    const street = bid.report__address ? `${bid.report__address}, ` : '';
    const values = {
      '<primarycontactfirstname>': recipient.firstName,
      '<buildingname>': bid.report__bulidingname,
      '<buildingaddress>': (
        street + cityStateZip(bid.report__city, bid.report__state, bid.report__zip)
      ).trim(),
      '<companyname>': companyName,
      '<companyphone>': phone,
    };
    // A function, since "$&" in a replacement text would be read as a pattern.
    return Object.entries(values).reduce(
      (filled, [placeholder, value]) => filled.replaceAll(placeholder, () => value ?? ''),
      text ?? '',
    );
  }

  /** Rewrites the preferences in place. The body becomes plain text, in which only "<br>" breaks a line. */
  replaceHTMLTags(
    recipient: Recipient,
    phone: Text,
    preferences: { emailSubject?: Text; emailBody?: Text } | null,
    bid: SessionBid,
  ): void {
    if (!preferences) return;
    const fill = (text: Text) =>
      this.replaceEmailValues(text, recipient, phone, this.user.record.companyname, bid);
    preferences.emailBody = fill(preferences.emailBody?.replace(/[\r\n]/g, '').replaceAll('<br>', '\n'));
    preferences.emailSubject = fill(preferences.emailSubject);
  }
}
