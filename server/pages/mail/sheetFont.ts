import type { jsPDF } from 'jspdf';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { charactersOf, needsOwnFont, printable } from '../../../src/common/Pdf/printableText.ts';

const folder = join(import.meta.dirname, '../../../node_modules/@expo-google-fonts/arimo');
const files: Record<string, string> = {
  normal: '400Regular/Arimo_400Regular.ttf',
  bold: '700Bold/Arimo_700Bold.ttf',
};
const name = 'Arimo';

/**
 * Switches to a font that has the letters of the text, and gives the text as it can be printed. The fonts of every PDF
 * viewer know few of them, and a font of its own takes a document a quarter of a second.
 */
export function useFontFor(pdf: jsPDF, text: string): string {
  const weight = pdf.getFont().fontStyle;
  if (!needsOwnFont(text)) {
    pdf.setFont('helvetica', weight);
    return printable(text);
  }
  if (!pdf.getFontList()[name]?.includes(weight)) {
    const file = files[weight];
    pdf.addFileToVFS(file, readFileSync(join(folder, file), 'base64'));
    pdf.addFont(file, name, weight);
  }
  pdf.setFont(name, weight);
  return printable(text, charactersOf(pdf.getFont()));
}
