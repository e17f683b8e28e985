/*
 * Draws the findings as nested headings, areas with their inspects and those with their items, and
 * under each item its rating, comment, photos and a closing rule. A single running height is
 * handed through all the functions: each draws at `at.y` and leaves it where the next one may
 * start. What is drawn straight on `pages` doesn't move that height, so those functions add the
 * room themselves. Areas, inspects and items are drawn in the order in which they are given.
 */
import { getConvertedTextHeight, inMillimetres } from '@/common/Pdf/pageUnits';
import { drawPhotos } from '@/common/Pdf/photoGrid';
import type { ReportPages } from '@/common/Pdf/reportPages';
import { RunningHeight } from '@/common/Pdf/runningHeight';
import type { ItemPhoto } from '@/domain/Images/reportPictures';
import type { DeficientArea, DeficientInspect, DeficientItem } from '@/domain/Inspections/deficiencies';
import type { ReportHead } from '@/domain/Reports/reportHead';
import { bodyLimits, rightMargin, writeParagraph } from '@/domain/Reports/reportPage';
import { pdfDefaults } from './pdfDefaults';

/**
 * These types ask only for the fields that are drawn, so full deficiency records fit as well as
 * bare objects.
 */
type Item = Pick<DeficientItem, 'id' | 'itemDescription' | 'ratingName' | 'color' | 'comment'>;
type Inspect = Pick<DeficientInspect, 'name'> & { inspectItems: readonly Item[] };
type Area = Pick<DeficientArea, 'areadesc'> & { inspects: readonly Inspect[] };

export interface AreasOfTicket {
  head: Pick<ReportHead, 'name' | 'place'>;
  areas: readonly Area[];
  /** Of all items. */
  photos: readonly ItemPhoto[];
}

const { lineWidth, linePadding } = pdfDefaults;
/**
 * For distances, which are added to `at.y` in millimetres. Font sizes are converted to points
 * instead.
 */
const px = (size: number) => getConvertedTextHeight(size, 'px');

/** What has to be put right, area by area. */
export function createAreas(pages: ReportPages, { head, areas, photos }: AreasOfTicket): void {
  const at = new RunningHeight(pages, bodyLimits, pdfDefaults.marginOffset);
  createHeaderOnFirstPage(at, head);
  for (const { areadesc, inspects } of areas) {
    createTextHeaderArea(at, areadesc);
    for (const { name, inspectItems } of inspects) {
      createTextHeaderInspect(at, name);
      for (const item of inspectItems) {
        createItem(at, item);
        createPhotos(
          at,
          photos.filter(({ inspectToItemId }) => String(inspectToItemId) === item.id),
        );
        createDividerItem(at);
      }
    }
  }
}

/** The building and the ticket's number, each above a double rule. */
function createHeaderOnFirstPage(at: RunningHeight, { name, place }: AreasOfTicket['head']): void {
  const { pages } = at;
  const rule = () => pages.line(pdfDefaults.marginOffset, at.y, rightMargin, at.y, { lineWidth });
  // The text is measured and drawn in the same style, or it would be off centre. Like `rule`, it
  // uses the height at the moment of the call, so the height has to be moved first.
  const centre = (text: string, size: number, weight?: 'bold') => {
    const style = { size: getConvertedTextHeight(size, 'px-pt'), weight };
    pages.text(text, pages.getCenter(inMillimetres.width, text, style), at.y, style);
  };
  for (const line of pages.wrap(place?.buildingName, pdfDefaults.pageHeader_width, { size: 15 })) {
    // Moved for each wrapped line, so a long name pushes the rules and the number down with it.
    at.y += px(23);
    centre(line, 20);
  }
  at.y += px(10);
  rule();
  at.y += px(6);
  rule();
  at.y += px(21);
  // Without a number its room stays, since the height moves on either way.
  if (name) centre(name, 18, 'bold');
  at.y += px(7);
  rule();
  at.y += px(6);
  rule();
  at.y += px(13) + linePadding;
}

function createTextHeaderArea(at: RunningHeight, name: string | null): void {
  at.breakPage();
  at.y += 2;
  const style = { size: pdfDefaults.areaFontSize, weight: 'bold' } as const;
  writeParagraph(at, name, { x: pdfDefaults.area_x, style, gap: pdfDefaults.areaStep });
}

function createTextHeaderInspect(at: RunningHeight, name: string | null): void {
  const { inspect_x: x, areaFontSize: size, areaStep: gap } = pdfDefaults;
  // Before the underline, so that the line and the name below it start on the same page.
  at.breakPage();
  // The underline is as wide as the name but ends at the right margin, because a longer name is
  // wrapped.
  const width = Math.min(at.pages.widthOf(name ?? '', { size }), rightMargin - x);
  at.pages.line(x, at.y + 1, x + width, at.y + 1, { lineWidth });
  writeParagraph(at, name, { x, style: { size }, gap });
}

function createItem(at: RunningHeight, item: Item): void {
  const { item_x: x, itemsFontSize: size, itemTextColor: color } = pdfDefaults;
  at.breakPage();
  writeParagraph(at, item.itemDescription, { x, style: { size, color }, gap: pdfDefaults.itemStep });

  // Asked again, because a long description may have used up the page, and the rating is drawn
  // straight at the current height.
  at.breakPage();
  createRating(at, item.color, item.ratingName);
  at.y += linePadding;
  // The photos or the closing rule then follow right below the rating.
  if (!item.comment) return;

  at.y += 1.75;
  writeParagraph(at, item.comment, {
    x: pdfDefaults.comment_x,
    style: { size: pdfDefaults.commentsFontSize },
    gap: linePadding,
  });
}

/** A dot in the colour of the level, with its name. */
function createRating(at: RunningHeight, levelColor: string | null, levelName: string | null): void {
  const { item_x, ratingRadius: radius, itemsFontSize: size, quietColor } = pdfDefaults;
  // The middle of the dot, at 25 + 1.75 = 26.75 mm. The level's name starts at 26.75 + 5.503 =
  // 32.253 mm, nearly in line with the comment at 32.15.
  const x = item_x + 1.75;
  const look = { lineWidth, lineColor: quietColor, fill: levelColor ?? undefined };
  // Raised by its radius, so the dot's lowest point is at the height at which the name is written.
  at.pages.circle(x, at.y - radius, radius, look);
  at.pages.text(levelName, x + 5.503, at.y, { size, color: quietColor });
}

function createPhotos(at: RunningHeight, photos: readonly ItemPhoto[]): void {
  // Leaves the height alone, so an item without photos gets no gap.
  if (!photos.length) return;
  const { comment_x: left, photoBox: box, photoGap: gap } = pdfDefaults;
  drawPhotos(at, photos, { left, box, gap });
  // Adds one box and one gap, 53.975 + 3.8805 = 57.8555 mm, however many photos there are. Any
  // further rows are left to `drawPhotos`, which gets the running height itself.
  at.y += box + gap;
}

function createDividerItem(at: RunningHeight): void {
  const lineColor = pdfDefaults.itemLineColor;
  at.pages.line(pdfDefaults.item_x, at.y, rightMargin, at.y, { lineWidth, lineColor });
  // Two paddings less the thickness of the rule, so that thickness doesn't add to the distance
  // between items.
  at.y += 2 * linePadding - lineWidth;
}
