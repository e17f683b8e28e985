import type { jsPDF } from 'jspdf';
import type { Drawing, TextStyle } from './drawing';
import { charactersOf, needsOwnFont, printable } from './printableText';

type Weight = NonNullable<TextStyle['weight']>;

/** Of a free font with Latin, Greek and Cyrillic letters, which are as wide as those of the standard font. */
const files: Record<Weight, () => Promise<{ default: string }>> = {
  normal: () => import('@expo-google-fonts/arimo/400Regular/Arimo_400Regular.ttf'),
  bold: () => import('@expo-google-fonts/arimo/700Bold/Arimo_700Bold.ttf'),
  italic: () => import('@expo-google-fonts/arimo/400Regular_Italic/Arimo_400Regular_Italic.ttf'),
};

const name = 'Arimo';

/** Files of the font in base64, for the weights that have texts with letters beyond the standard font. */
export type FontFiles = Partial<Record<Weight, string>>;

/** Fetches what the texts on these pages need, which for most reports is nothing. */
export async function fetchFonts(pages: Drawing[][]): Promise<FontFiles> {
  const weights = pages
    .flat()
    .flatMap((drawing) =>
      drawing.kind === 'text' && needsOwnFont(drawing.text) ? [drawing.weight ?? 'normal'] : [],
    );
  try {
    const fetched = [...new Set(weights)].map(async (weight) => [weight, (await files[weight]()).default]);
    return Object.fromEntries(await Promise.all(fetched)) as FontFiles;
  } catch (error) {
    // A browser that has no copy yet, without a signal. Names without their accents are better than no report.
    console.warn('Error: Could not fetch the font of a report', error);
    return {};
  }
}

/** Only the letters in use get into the finished document. */
export function addFonts(pdf: jsPDF, fonts: FontFiles): void {
  for (const [weight, file] of Object.entries(fonts)) {
    pdf.addFileToVFS(`${name}-${weight}`, file).addFont(`${name}-${weight}`, name, weight);
  }
}

/** Switches to the font of a style, and gives the text in the characters that this font has. */
export function useFont(
  pdf: jsPDF,
  fonts: FontFiles,
  text: string,
  { size, weight = 'normal' }: TextStyle,
): string {
  const isOwn = weight in fonts;
  pdf.setFont(isOwn ? name : 'helvetica', weight).setFontSize(size);
  return isOwn ? printable(text, charactersOf(pdf.getFont())) : printable(text);
}
