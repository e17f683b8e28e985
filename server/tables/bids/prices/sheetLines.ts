import { actionsOf, storedMembers, type TableActions } from '../../../api/actions.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Row, Table } from '../../../store/table.ts';
import { toStored } from '../../../store/values.ts';
import { worktypesOf } from '../catalogue/worktypes.ts';
import { footageOf, roomsOfBid } from '../footage.ts';
import { workOf, type WorkTrade } from '../partTables.ts';
import { sheetLineOf } from '../priceTables.ts';
import { bidIdIn } from '../spellings.ts';

/** How one trade prices its worktypes. */
export interface SheetRules {
  trade: WorkTrade;
  readAction?: string;
  /** What users choose for a line, with the values that a new line has. */
  choices: Fields;
  /** Those that differ between worktypes. */
  choicesOf?: (worktypeId: number) => Fields;
  /** The rates that the price is worked out from. */
  ratesOf: (worktypeId: number) => Fields;
  /** A save stores the name and the rates of a line too. */
  storesWholeLines?: boolean;
  /** The surfaces that the trade cleans; all unless given. */
  surfaces?: readonly string[];
  /** A line has no area until a user types one: the app adds up the surfaces that the worktype covers. */
  startsWithoutArea?: boolean;
}

const noPrice = { userPriceSqft: '-1', userPriceVisit: '-1' };

/** The square feet that a worktype is done on: those measured, until a user says otherwise. */
function measuredBy(records: UserRecords, { trade, surfaces }: SheetRules, bidId: unknown): string {
  const footage = footageOf(roomsOfBid(records, trade, bidId));
  if (!surfaces) return String(footage['total']);
  return String(surfaces.reduce((sum, surface) => sum + Number(footage[surface]), 0));
}

/** Where a line's own values are kept, with those that a new line has and the square feet as measured now. */
interface LineStore {
  table: Table;
  ofLine: Fields;
  choices: Fields;
  measured: string;
  /** Of a line for which nobody has typed one; `measured` unless given. */
  area?: string;
}

/** The choices and the area of a line. Its area holds until the rooms are measured anew. */
export function savedLine(
  records: UserRecords,
  { table, ofLine, choices, measured, area }: LineStore,
): Fields {
  const saved = records.first(table, ofLine);
  const isCurrent = saved?.['sqft'] != null && saved['measured'] === measured;
  return {
    ...choices,
    ...(JSON.parse(String(saved?.['choices'] ?? '{}')) as Fields),
    sqft: isCurrent ? saved['sqft'] : (area ?? measured),
  };
}

/** Areas are sent with one decimal. */
const isSameArea = (a: string, b: string) => Number(a).toFixed(1) === Number(b).toFixed(1);

/**
 * Every save of a line has its area. The one that the line would have anyway was not typed: it isn't kept, so that
 * the line still follows its rooms.
 */
function typedArea(sqft: unknown, { measured, area = measured }: LineStore): string | null {
  const sent = String(sqft ?? '');
  return sent && [measured, area].some((own) => isSameArea(sent, own)) ? null : sent;
}

export function saveLine(records: UserRecords, store: LineStore, line: Fields) {
  const { table, ofLine, choices, measured } = store;
  const values = Object.keys(choices).map((name) => [name, toStored(table, name, line[name])]);
  const saved = records.first(table, ofLine);
  const fields = {
    ...ofLine,
    sqft: typedArea(line['sqft'], store),
    measured,
    choices: JSON.stringify(Object.fromEntries(values)),
  };
  if (saved) records.save(table, saved['id'], fields);
  else records.create(table, fields);
}

const storeOf = (records: UserRecords, rules: SheetRules, work: Row): LineStore => ({
  table: sheetLineOf[rules.trade],
  ofLine: { bidWorktypeId: work['id'] },
  choices: {
    ...noPrice,
    ...rules.choices,
    ...rules.choicesOf?.(Number(work['worktypeId'])),
    ...(rules.storesWholeLines && rules.ratesOf(Number(work['worktypeId']))),
  },
  measured: measuredBy(records, rules, work['bidId']),
  area: rules.startsWithoutArea ? '0' : undefined,
});

export const asTexts = (line: Fields): Row =>
  Object.fromEntries(
    Object.entries(line).map(([name, value]) => [name, value == null ? null : String(value)]),
  );

/** The worktypes of a bid as the price worksheet reads them, each with its rates and choices. */
export function sheetLines(records: UserRecords, rules: SheetRules, bidId: unknown): Row[] {
  const catalogue = worktypesOf[rules.trade].map(({ id }) => String(id));
  const position = (work: Row) => catalogue.indexOf(String(work['worktypeId']));
  const works = records.find(workOf[rules.trade].bidWorktypes, { bidId });
  return works
    .sort((a, b) => position(a) - position(b))
    .map((work) => {
      const { id, worktypeId, description } = work;
      return asTexts({
        ...rules.ratesOf(Number(worktypeId)),
        ...savedLine(records, storeOf(records, rules, work)),
        id,
        worktype_id: worktypeId,
        report_id: bidId,
        description,
      });
    });
}

export function saveSheetLine(records: UserRecords, rules: SheetRules, line: Fields) {
  const { bidWorktypes } = workOf[rules.trade];
  const work = records.get(bidWorktypes, line['id']);
  if (!work) return;
  if (rules.storesWholeLines) records.save(bidWorktypes, work['id'], storedMembers(line, ['description']));
  saveLine(records, storeOf(records, rules, work), line);
}

export function sheetActions(rules: SheetRules): TableActions {
  return actionsOf(workOf[rules.trade].bidWorktypes, {
    [rules.readAction ?? 'getReportWorktype']: ({ records, body }) =>
      sheetLines(records, rules, bidIdIn(body)),
    updateWorktype: ({ records, body }) => {
      for (const line of [body['worktype'] ?? []].flat() as Fields[]) saveSheetLine(records, rules, line);
    },
  });
}
