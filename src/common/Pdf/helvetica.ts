import { jsPDF } from 'jspdf';
import type { TextStyle } from './drawing';
import type { PageUnits } from './pageUnits';
import { useFont, type FontFiles } from './ownFont';

/** How much room a text takes. */
export interface FontMeasure {
  /** In the page's unit. */
  widthOf(text: string, style: TextStyle): number;
  /** The text in lines no wider than that. */
  wrap(text: string, width: number, style: TextStyle): string[];
}

export function newDocument({ unit }: PageUnits): jsPDF {
  return new jsPDF({ unit, format: 'letter', putOnlyUsedFonts: true, floatPrecision: 4 });
}

/** Measures with the document's own font, so that texts end where they are measured to end. */
export function measureWith(pdf: jsPDF, { perPoint }: PageUnits, fonts: FontFiles = {}): FontMeasure {
  return {
    widthOf: (text, style) => {
      const shown = useFont(pdf, fonts, text, style);
      return pdf.getStringUnitWidth(shown) * style.size * perPoint;
    },
    wrap: (text, width, style) => {
      useFont(pdf, fonts, '', style);
      // With all its letters, since which font the report needs is seen by its lines.
      return pdf.splitTextToSize(text, width) as string[];
    },
  };
}
