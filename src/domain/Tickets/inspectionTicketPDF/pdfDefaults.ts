import { getConvertedTextHeight } from '@/common/Pdf/pageUnits';
import { pdfDefaults as shared } from '@/domain/Reports/pdfDefaults';

const fontOf = (pixels: number) => getConvertedTextHeight(pixels, 'px-pt');

/** The layout of an inspection ticket's report: lengths in millimetres, font sizes in points. */
export const pdfDefaults = {
  ...shared,

  ticketTanTitleFontSize: 10.5,
  ticketTanNotesFontSize: 10,
  ticketTanNotesPaddingX: 3,
  ticketTanNotesPaddingY: 7.5,
  ticketTanNotesNewLinePoint: 185,
  ticketTanNotesStep: 4.25,

  signature_y: 256.9,
  signatureFontSize: 11,

  area_x: 13,
  inspect_x: 19,
  item_x: 25,
  /** Of an item's note and photos. */
  comment_x: 32.15,
  areaFontSize: fontOf(16),
  itemsFontSize: fontOf(14),
  commentsFontSize: fontOf(13),
  /** From an area's or inspect's name to what follows, and from an item's. */
  areaStep: shared.baseStep + shared.linePadding,
  itemStep: getConvertedTextHeight(14, 'px-mm-pad') + shared.linePadding,
  ratingRadius: 1.41,
  photoBox: 53.975,
  photoGap: 3.8805,

  itemTextColor: 'BB0D17',
  itemLineColor: '999999',
} as const;
