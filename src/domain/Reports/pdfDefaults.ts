import { getConvertedTextHeight } from '@/common/Pdf/pageUnits';

/** The layout that the ticket and checklist reports share: lengths in millimetres, font sizes in points. */
export const pdfDefaults = {
  lineWidth: 0.264583,
  marginOffset: 13,
  /** Where a page that is begun on the way goes on. */
  topOfPage: 14,

  pageHeader_x: 13,
  pageHeader_y: 16.5,
  pageHeader_width: 187.972,
  tablesPositionY: 27.5,

  logo: { x: 94.5, y: 13, width: 30, height: 21 },
  /** Between the logo and the texts at its sides. */
  logoGap: 2,

  nameFontSize: 14,
  nameTopPadding: 0.5,
  companyAddressFontSize: 10.5,
  companyBlockPadding: 4.5,

  buildingTablePaddingX: 2.5,
  buildingTablePaddingY: 5.5,
  buildingTableRowPadding: 5,
  buildingTableFontSize: 10,
  buildingTableNewLinePoint: 68,
  buildingTableLinePadding: 0.5,
  buildingTablePaddingNonMin: 1.25,
  buildingTableSizeMin: 22,
  buildingTableSizeWidth: 71,

  tableTitleFontSize: 17.5,
  tableTitleBottomPadding: 2,
  tableWidth: 40,
  tableHeight: 5.75,
  tableInfoPad: 1.5,
  tableInfoFont: 10,
  /** Below both tables. */
  tablesBottomPadding: 5.5,

  linePadding: 4,
  /** Of a line of 16 pixels, without the padding. */
  baseStep: getConvertedTextHeight(16, 'px-mm-pad'),

  frameColor: '565656',
  quietColor: '666666',
} as const;
