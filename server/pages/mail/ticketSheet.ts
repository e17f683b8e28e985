/*
 * Builds the ticket PDF for a customer: facts first, then the texts, then the work as an indented
 * list. Parts without content leave no label or heading behind. The work comes from workLines,
 * which flattens each tree into lines with a depth that Sheet.paragraph turns into an indent.
 */
import type { UserRecords } from '../../rights/userRecords.ts';
import type { SignedIn } from '../../session/signedIn.ts';
import type { Row, Value } from '../../store/table.ts';
import { calendarPrefs } from '../../tables/account/tables.ts';
import { buildingName } from '../../tables/customers/places.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import { ticketAsRead } from '../../tables/tickets/readTicket.ts';
import { workTrees, type WorkLevel } from '../../tables/tickets/workTables.ts';
import type { Attachment } from './attachmentFolders.ts';
import { Sheet } from './sheet.ts';

/**
 * Used by plainText after the tags are gone, so that an escaped "&lt;b&gt;" survives as the text
 * "<b>". Names that aren't listed stay as they were written.
 */
const entities: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'", nbsp: ' ' };

/** Descriptions are kept as markup. */
const plainText = (markup: Value) =>
  String(markup ?? '')
    .replace(/<br\s*\/?>|<\/(p|div|li)>/gi, '\n')
    .replace(/<\/?[a-z][^>]*>/gi, '')
    .replace(/&(#?\w+);/g, (whole, name: string) => (Object.hasOwn(entities, name) ? entities[name] : whole))
    .trim();

/** What the customer gets of a ticket. The office's notes stay in the office. */
export function ticketSheet(user: SignedIn, records: UserRecords, stored: Row): Attachment {
  const row = ticketAsRead(records, stored);
  // The building's address comes before the customer's.
  const place =
    records.get(customerBuilding, row['customerBuildingId']) ?? records.get(customer, row['customerId']);
  const zone = records.first(calendarPrefs)?.['phpTimeZone'];

  const title = `Ticket ${row['ticketNumber']}`;
  const sheet = new Sheet(title);
  sheet.letterhead(String(user.company['companyname']), title);
  sheet.fact('Name', row['name']);
  sheet.fact('Building', buildingName(records, row));
  // Empty parts are left out, so a place without a street starts with its city and has no stray
  // comma.
  sheet.fact(
    'Address',
    ['address', 'city', 'state', 'zip'].flatMap((part) => place?.[part] || []).join(', '),
  );
  sheet.fact('Category', row['category']);
  sheet.fact('Scheduled', scheduleText(row, String(zone ?? 'UTC')));
  sheet.fact('Status', row['status']);

  for (const [title, markup] of Object.entries({
    Description: row['description'],
    Directions: row['directions'],
  })) {
    // Tested after the markup is removed, since "<p></p>" is not empty but has nothing to print.
    if (!plainText(markup)) continue;
    sheet.heading(title);
    sheet.paragraph(plainText(markup));
  }

  const work = workTrees.flatMap((levels) => workLines(records, levels, { isTemplate: false }, row['id']));
  if (work.length) sheet.heading('Work');
  for (const { text, depth } of work) sheet.paragraph(text, depth);

  return { name: `${row['ticketNumber']}.pdf`, content: sheet.bytes() };
}

/** A ticket without a start is for a calendar day, which no time zone moves. */
function scheduleText({ scheduledDate, startTime }: Row, timeZone: string): string {
  // An empty text makes fact leave out the whole line.
  if (!scheduledDate) return '';
  // startTime only decides whether a time is shown; the time itself is read from scheduledDate.
  // Without it the day is read in UTC, as midnight UTC on the 5th would print as the 4th in New
  // York.
  const time = startTime ? ({ timeZone, timeStyle: 'short' } as const) : { timeZone: 'UTC' };
  // The standard fonts lack the narrow space before "PM".
  return new Date(scheduledDate).toLocaleString('en-US', { dateStyle: 'full', ...time }).replace(/\s/g, ' ');
}

/**
 * Goes down one level per call and ends when none is left. The extra condition in where applies to
 * the top level alone. Each line is followed by all that belongs to it before its next sibling,
 * and each return adds 1 to the depth, so three levels come out as 0, 1 and 2.
 */
function workLines(
  records: UserRecords,
  [level, ...lower]: WorkLevel[],
  where: object,
  parentId: Value,
): { text: string; depth: number }[] {
  if (!level) return [];
  return records
    .find(level.table, { ...where, [level.parent]: parentId }, { sort: 'printorder' })
    .flatMap((line) => [
      { text: String(line[level.text] ?? ''), depth: 0 },
      ...workLines(records, lower, {}, line['id']).map(({ text, depth }) => ({ text, depth: depth + 1 })),
    ]);
}
