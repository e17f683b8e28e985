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
  const values = {
    '{First Name}': recipient.firstName,
    '{Last Name}': recipient.lastName,
    '{Company Name}': recipient.name,
    '<companyname>': companyName,
  };
  // A function as the replacement, so that "$&" in a name stays text.
  return Object.entries(values).reduce(
    (filled, [placeholder, value]) => filled.replaceAll(placeholder, () => value ?? ''),
    text ?? '',
  );
}
