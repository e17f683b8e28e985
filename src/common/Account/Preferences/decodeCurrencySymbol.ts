/**
 * The server keeps a currency's symbol as text with at most one character reference, such as "R&#36;". Letters
 * come first in the result, wherever they stood.
 */
export function decodeCurrencySymbol(text: string): string {
  if (!text.includes('&#')) return text;
  const code = Number(text.replace(/\D/g, ''));
  const letters = text.replace(/[\d&#;]/g, '');
  // 128 is the euro sign of an older character set.
  return letters + String.fromCodePoint(code === 128 ? 8364 : code);
}
