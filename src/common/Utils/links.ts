import { splitAddresses } from '@/common/Widgets/emailChips/addresses';

// Stored texts are encoded, since a "#" or "?" in them would cut the link or add to it. Empty texts give no link.

export function phoneLink(number: string | null | undefined): string {
  return numberLink('tel', number);
}

export function textMessageLink(number: string | null | undefined): string {
  return numberLink('sms', number);
}

function numberLink(scheme: 'tel' | 'sms', number: string | null | undefined): string {
  const text = number?.trim();
  return text ? `${scheme}:${encodeURIComponent(text).replace(/^%2B/, '+')}` : '';
}

export function mailLink(list: string | null | undefined): string {
  const addresses = splitAddresses(list).map((address) =>
    encodeURIComponent(address).replace('%40', '@').replaceAll('%2B', '+'),
  );
  return addresses.length ? `mailto:${addresses.join(',')}` : '';
}

export function websiteLink(website: string | null | undefined): string {
  const text = website?.trim();
  if (!text) return '';
  if (/^https?:\/\//i.test(text)) return text;
  return /^www\./i.test(text) ? `https://${text}` : `https://www.${text}`;
}
