import type { Font } from 'jspdf';

/** What the fonts of every PDF viewer have beyond Latin-1, such as typographic quotes and the euro sign. */
const extra = '€‚ƒ„…†‡ˆ‰Š‹ŒŽ‘’“”•–—˜™š›œžŸ';
const isStandard = (character: string) =>
  /^[\u0000-\u007f\u00a0-\u00ff]$/.test(character) || extra.includes(character);

/** Whether a text has letters or signs, such as "ễ", "⅓" or "≤", that are worth a font of their own. */
export const needsOwnFont = (text: string) =>
  (text.normalize('NFC').match(/[\p{L}\p{N}\p{P}\p{Sc}\p{Sm}]/gu) ?? []).some(
    (character) => !isStandard(character),
  );

/** Letters of names that are no letter with an accent, and look like one. */
const lookalikes: Record<string, string> = { ł: 'l', Ł: 'L', đ: 'd', Đ: 'D', ħ: 'h', ı: 'i' };

/**
 * Without emoji and other characters that would print as rubbish. An accent that isn't there leaves its letter, and a
 * letter that isn't there a box, if the font has one.
 */
export function printable(text: string, canPrint = isStandard): string {
  // An emoji goes with the blank before it, or "Dear Ana 🧽," would end in " ,".
  const plain = text.replace(/ (?=\p{Emoji_Presentation})/gu, '').replaceAll('\t', ' ');
  return Array.from(plain.normalize('NFC'), (character) => {
    if (canPrint(character)) return character;
    // "1⅕" becomes "1 1/5": without the blank it would read as 11/5.
    const apart = character.normalize('NFKD').replace(/^(\d+)⁄/, ' $1/');
    const similar = lookalikes[character] ?? Array.from(apart).filter(canPrint).join('');
    return similar || (/\p{L}/u.test(character) && canPrint('□') ? '□' : '');
  }).join('');
}

/** Which characters a font has that was added to the document. The library would mirror a Hebrew name. */
export function charactersOf({ metadata }: Font): (character: string) => boolean {
  const { characterToGlyph } = metadata as { characterToGlyph(code: number): number };
  const isThere = (character: string) =>
    character.length === 1 && characterToGlyph.call(metadata, character.charCodeAt(0)) > 0;
  return (character) => character === '\n' || (isThere(character) && !/\p{Script=Hebrew}/u.test(character));
}
