import { fillPlaceholders } from './fillPlaceholders';

interface InvoiceRecipient {
  firstName?: string | null;
  lastName?: string | null;
  /** The customer's name. */
  name?: string | null;
}

/** Fills the placeholders of an invoice's e-mail. `companyName` is the account's own. */
export function replaceInvoiceEmailValues(
  text: string | null | undefined,
  recipient: InvoiceRecipient,
  companyName: string | null | undefined,
): string {
  return fillPlaceholders(text ?? '', {
    '{First Name}': recipient.firstName,
    '{Last Name}': recipient.lastName,
    '{Company Name}': recipient.name,
    '<companyname>': companyName,
  });
}
