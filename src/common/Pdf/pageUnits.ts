/** A US Letter page, upright. */
export interface PageUnits {
  unit: 'pt' | 'mm';
  width: number;
  height: number;
  /** One point of a font's size in this unit. */
  perPoint: number;
}

export const mmToPxRatio = 0.264583;
export const mmToPtRatio = 0.35278;
/** The height of a line, as a multiple of the font's size. */
export const fontSizeWithLineSpace = 1.15;

export const inPoints: PageUnits = { unit: 'pt', width: 612, height: 792, perPoint: 1 };
export const inMillimetres: PageUnits = { unit: 'mm', width: 215.9, height: 279.4, perPoint: mmToPtRatio };

const factors: Record<string, number> = {
  px: mmToPxRatio,
  pt: mmToPtRatio,
  'px-pt': 0.75,
  'px-pt-pad': 0.75 * fontSizeWithLineSpace * mmToPtRatio,
  'px-mm-pad': 0.75 * mmToPxRatio,
};

/** Sizes of texts that were designed in pixels: as points ("px-pt") or as millimetres (the others). */
export function getConvertedTextHeight(textSize: number, units: string): number {
  return textSize * (factors[units] ?? 1);
}
