/*
 * Turns the data of a completed inspection into pages of drawings, measured in points, which are
 * made into a file elsewhere. The head is drawn first, then a `RunningHeight` goes down through
 * areas, inspects and items, and each step adds to its `y` and may start a new page. All helpers
 * below an area share that one object, so the order of their calls decides where things land.
 * Signatures, if included, get a page of their own at the end.
 */
import { byPrintOrder } from '@/common/Lists/joinRows';
import type { FontMeasure } from '@/common/Pdf/helvetica';
import { inPoints } from '@/common/Pdf/pageUnits';
import { drawPhotos } from '@/common/Pdf/photoGrid';
import { ReportPages, totalPages } from '@/common/Pdf/reportPages';
import { RunningHeight } from '@/common/Pdf/runningHeight';
import { sameText } from '@/common/Utils/sameText';
import type { ItemPhoto } from '@/domain/Images/reportPictures';
import type { ReportedArea, ReportedItem } from '../inspectionService';
import { createHead, type HeadLayout, type ReportHead } from './reportHead';
import { createSignatures, type ReportSigner } from './signatureBlocks';

/** What a report includes beside the ratings. */
export const notesAndImgMask = { photos: 1, notes: 2, signatures: 4 };

export interface CompletedInspection extends ReportHead {
  /**
   * As an object it is keyed by area, and whole-number keys come out of `Object.values` in
   * ascending order, not in the order of the areas. So both forms are sorted by `printOrder`.
   */
  completedPDFData: readonly ReportedArea[] | { [areaId: string]: ReportedArea };
  /** The sum of what is included. */
  notesAndImg: number;
  /** In the order in which each item shows its own. */
  photos: readonly ItemPhoto[];
  /** Missing for an inspection that nobody has signed. */
  signers?: readonly ReportSigner[];
}

/** In points. */
export const pdfDefaults = {
  line_height: 3,
  pageHeader_x: 39.6851,
  pageHeader_y: 39.6851,
  pageHeader_width: 530,
  headerTitleFontSize: 10,
  headerFontSize: 9,
  headerTitleStep: 14,
  buildingAddressSteps: [12, 24],
  companyAddressSteps: [12, 22],
  logoBox: [495, 86, 76.53555, 53.85835],
  inspectionTable_x: 39.6851,
  inspectionTable_y: 102,
  inspectionTableCellWidth: 68.0316,
  inspectionTableCellHeight: 17.0079,
  headRule_y: 147.5,
  area_x: 39.6851,
  area_y: 164.33071,
  inspect_x: 56,
  item_x: 72,
  rating_x: 436.25,
  signature_y: 213,
  /** Where texts and lines end. */
  right: 572.315,
  footer_y: 768,
  tableLineColor: '#333333',
  circleDrawColor: '#5D5D5D',
  itemLineColor: '#999999',
  ratingTextColor: '#444444',
  footerTextColor: '#666666',
} as const satisfies HeadLayout & Record<string, unknown>;

const { area_x, inspect_x, item_x, rating_x, right } = pdfDefaults;
/**
 * The limit is 4.8 above the footer's line, which is drawn 36 from the lower edge.
 */
const limits = { limit: inPoints.height - 40.8, restart: 39.685 };
/**
 * Indented like the notes, at 88. Three boxes with their gaps would end at 88 + 3 × 153 + 2 × 11 =
 * 569, just short of `right`.
 */
const photoGrid = { left: item_x + 16, box: 153, gap: 11 };
const photoStep = photoGrid.box + photoGrid.gap;

export function layOutCompletedInspection(font: FontMeasure, report: CompletedInspection): ReportPages {
  const { companyName } = report.userData;
  const pages = new ReportPages(inPoints, font, (each, page) => createFooter(each, page, companyName));
  createTop(pages, report);
  const at = new RunningHeight(pages, limits, pdfDefaults.area_y);
  for (const area of byPrintOrder(Object.values(report.completedPDFData))) createArea(at, area, report);
  // A sum of 5 includes photos and signatures: 5 & 4 is 4, so this passes, while 3 & 4 is 0. An
  // empty list of signers still gets its page; a missing one doesn't.
  if (report.notesAndImg & notesAndImgMask.signatures && report.signers) {
    pages.createNewPage();
    createTop(pages, report);
    createSignatures(pages, report.signers, pdfDefaults);
  }
  return pages;
}

function createFooter(pages: ReportPages, page: number, companyName?: string | null): void {
  const { footer_y: y, footerTextColor: color } = pdfDefaults;
  pages.line(area_x, inPoints.height - 36, right, inPoints.height - 36, { lineWidth: 0.5 });
  // The width of 470 ends the name at about 510, before the page number at 522.
  pages.textWithin(companyName, [area_x, 470], y, { size: 9, weight: 'italic', color });
  pages.text(`Page ${page} of ${totalPages}`, 522, y, { size: 9, color });
}

/**
 * Called for the first page and for that of the signatures. Pages that the items run on to start
 * at the upper margin, so there is no head to leave room for.
 */
function createTop(pages: ReportPages, report: ReportHead): void {
  createHead(pages, report, pdfDefaults);
  const { headRule_y: y, tableLineColor: lineColor } = pdfDefaults;
  pages.line(area_x, y, right, y, { lineWidth: 0.25, lineColor });
}

/**
 * Each step moves down first and breaks the page after, before anything is drawn at the new
 * height. An area without inspects still takes up its title and the step below it.
 */
function createArea(at: RunningHeight, area: ReportedArea, report: CompletedInspection): void {
  at.y += 5.66929;
  at.breakPage();
  at.pages.textWithin(area.areaDescription, [area_x, right - area_x], at.y, { size: 12, weight: 'bold' });
  at.y += 17.3;
  at.breakPage();
  for (const { name, items } of area.inspects) {
    createUnderlined(at, name ?? '');
    at.y += 21.4;
    at.breakPage();
    for (const item of byPrintOrder(items)) createItem(at, item, report);
  }
}

/**
 * Draws at the current height without moving it. The line is as long as the name, but ends at the
 * right margin if the name is wider.
 */
function createUnderlined({ pages, y }: RunningHeight, name: string): void {
  const style = { size: 12 };
  const width = right - inspect_x;
  pages.textWithin(name, [inspect_x, width], y, style);
  const end = inspect_x + Math.min(pages.widthOf(name, style), width);
  pages.line(inspect_x, y + 2.5, end, y + 2.5, { lineWidth: 0.5 });
}

function createItem(at: RunningHeight, item: ReportedItem, report: CompletedInspection): void {
  const { photos, notes } = notesAndImgMask;
  // Must come before the description, whose lines move `at.y`: the rating belongs beside the first
  // one.
  createRating(at.pages, item.selectedLevelColor, rating_x, at.y, item.selectedLevelName);
  const description = { size: 10.5 };
  // A long one goes on below, beside its rating.
  const lines = at.pages.wrap(item.itemDescription, rating_x + 20 - item_x, description);
  // Leaves the height 12 below the last line, so one step is taken back to stand on that line.
  // Three lines from 208.7 end at 244.7, and then 232.7. With no lines nothing was added, and
  // nothing may be taken back.
  at.lines(lines, item_x, 12, description);
  if (lines.length) at.y -= 12;

  // An empty comment counts as a note and takes its room; null or undefined doesn't.
  const hasNote = Boolean(report.notesAndImg & notes) && item.comment != null;
  if (hasNote) {
    at.y += 20;
    at.breakPage();
    // Measured larger than drawn, which makes the lines end at the margin.
    at.lines(at.pages.wrap(item.comment, 535, { size: 10.5 }), item_x + 16, 12, { size: 9.5 });
  }
  if (report.notesAndImg & photos && hasPhotos(item)) {
    // After a note, the step below its last line already makes the gap.
    if (!hasNote) at.y += 10;
    at.breakPage();
    const own = report.photos.filter(({ inspectToItemId }) => sameText(inspectToItemId, item.id));
    drawPhotos(at, own, photoGrid);
    // Added even if none of the photos were found, so the next item keeps its distance.
    at.y += photoStep;
  }
  const { itemLineColor: lineColor } = pdfDefaults;
  // Below a full page it would cross the footer.
  if (at.y <= limits.limit) {
    at.pages.line(item_x, at.y + 3.5, right, at.y + 3.5, { lineWidth: 0.25, lineColor });
  }
  // Also the gap before the next area, which adds its own step to it.
  at.y += 20;
  at.breakPage();
}

/**
 * Takes a plain value as well as an array, of which the first entry decides: `true` and `[true]`
 * give true, `[]` gives false.
 */
export const hasPhotos = ({ hasImages }: ReportedItem): boolean => Boolean([hasImages].flat()[0]);

/** A dot in the colour of the level, and its name. */
function createRating(
  pages: ReportPages,
  levelColor: string | null,
  ratingX: number,
  ratingY: number,
  levelName: string | null,
): void {
  const { circleDrawColor: lineColor, ratingTextColor: color } = pdfDefaults;
  // Without a colour the dot stays an outline. Its centre is 4 above the base of the text, which
  // begins 4 past the dot's edge.
  pages.circle(ratingX + 30, ratingY - 4, 4, { fill: levelColor ?? undefined, lineWidth: 0.5, lineColor });
  const x = ratingX + 38;
  pages.textWithin(levelName, [x, right - x], ratingY, { size: 9.2, color });
}
