import { cityStateZip } from '@/common/Filters/cityStateZip';
import type { EmailPref } from '@/domain/Email/composerInputs';
import { fillPlaceholders } from '@/domain/Email/fillPlaceholders';

type Text = string | null;

/** A customer, a building or a contact; the same record may be both recipient and building. */
export interface MailRecipient {
  firstName?: Text;
  lastName?: Text;
  /** Addresses, separated by commas. */
  email?: Text;
}

export interface MailedBuilding {
  buildingName?: Text;
  name?: Text;
  address?: Text;
  city?: Text;
  state?: Text;
  zip?: Text;
}

export function replaceInspectionEmailValues(
  text: string | null | undefined,
  recipient: MailRecipient,
  building: MailedBuilding,
  companyName?: Text,
): string {
  const { address, city, state, zip } = building;
  const street = address ? `${address}, ` : '';
  return fillPlaceholders(text ?? '', {
    '{First Name}': recipient.firstName,
    '{Last Name}': recipient.lastName,
    '{Building Name}': building.buildingName ?? building.name,
    '{Building Address}': `${street}${cityStateZip(city, state, zip)}`.trim(),
    '{companyname}': companyName,
  });
}

/** The template as plain text, with the placeholders filled in. */
export function replaceHTMLTags(
  recipient: MailRecipient,
  building: MailedBuilding,
  { emailSubject, emailBody }: EmailPref,
  companyName: Text,
): EmailPref {
  const fill = (text: string | null | undefined) =>
    replaceInspectionEmailValues(text, recipient, building, companyName);
  return { emailSubject: fill(emailSubject), emailBody: fill(emailBody?.replaceAll('<br>', '\n')) };
}
