/** What the fonts of every PDF viewer have beyond Latin-1, such as typographic quotes and the euro sign. */
const extra = '€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ';
const canPrint = (character: string) =>
  /^[\u0000-\u007f\u00a0-\u00ff]$/.test(character) || extra.includes(character);

/** Letters of names that are no letter with an accent, and look like one. */
const lookalikes: Record<string, string> = { ł: 'l', Ł: 'L', đ: 'd', Đ: 'D', ħ: 'h', ı: 'i' };

/** Without emoji and other characters that would print as rubbish. An accent that isn't there leaves its letter. */
export function printable(text: string): string {
  return Array.from(text.normalize('NFC'), (character) =>
    canPrint(character)
      ? character
      : (lookalikes[character] ?? Array.from(character.normalize('NFKD')).filter(canPrint).join('')),
  ).join('');
}
