import { actionsOf, type TableActions } from '../../../api/actions.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Row } from '../../../store/table.ts';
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
  /** The rates that the price is worked out from. */
  ratesOf: (worktypeId: number) => Fields;
  /** The surfaces that the trade cleans; all unless given. */
  surfaces?: readonly string[];
}

const noPrice = { userPriceSqft: '-1', userPriceVisit: '-1' };

/** The square feet that a worktype is done on: those measured, until a user says otherwise. */
function measuredBy(records: UserRecords, { trade, surfaces }: SheetRules, bidId: unknown): string {
  const footage = footageOf(roomsOfBid(records, trade, bidId));
  if (!surfaces) return String(footage['total']);
  return String(surfaces.reduce((sum, surface) => sum + Number(footage[surface]), 0));
}

/** The worktypes of a bid as the price worksheet reads them, each with its rates and choices. */
export function sheetLines(records: UserRecords, rules: SheetRules, bidId: unknown): Row[] {
  const { trade, choices, ratesOf } = rules;
  const measured = measuredBy(records, rules, bidId);
  return records.find(workOf[trade].bidWorktypes, { bidId }).map((work) => {
    const { id, worktypeId, description } = work;
    const saved = records.first(sheetLineOf[trade], { bidWorktypeId: id });
    const isCurrent = saved?.['sqft'] != null && saved['measured'] === measured;
    const line = {
      ...ratesOf(Number(worktypeId)),
      ...noPrice,
      ...choices,
      ...(JSON.parse(String(saved?.['choices'] ?? '{}')) as Fields),
      id,
      worktype_id: worktypeId,
      report_id: bidId,
      description,
      sqft: isCurrent ? saved['sqft'] : measured,
    };
    return Object.fromEntries(
      Object.entries(line).map(([name, value]) => [name, value == null ? null : String(value)]),
    );
  });
}

export function saveSheetLine(records: UserRecords, rules: SheetRules, line: Fields) {
  const { trade, choices } = rules;
  const work = records.get(workOf[trade].bidWorktypes, line['id']);
  if (!work) return;
  const known = Object.keys({ ...noPrice, ...choices }).filter((name) => line[name] !== undefined);
  const fields = {
    bidWorktypeId: work['id'],
    sqft: line['sqft'],
    measured: measuredBy(records, rules, work['bidId']),
    choices: JSON.stringify(Object.fromEntries(known.map((name) => [name, line[name]]))),
  };
  const saved = records.first(sheetLineOf[trade], { bidWorktypeId: work['id'] });
  if (saved) records.save(sheetLineOf[trade], saved['id'], fields);
  else records.create(sheetLineOf[trade], fields);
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
