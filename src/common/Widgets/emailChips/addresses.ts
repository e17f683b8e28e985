/** A record keeps its e-mail addresses as one text with commas. */
export function splitAddresses(text: string | null | undefined): string[] {
  return (text ?? '')
    .split(',')
    .map((address) => address.trim())
    .filter(Boolean);
}

export function joinAddresses(addresses: readonly string[]): string {
  return addresses.join(',');
}
