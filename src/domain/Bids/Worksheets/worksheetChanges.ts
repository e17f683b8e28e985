import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { Proposal } from '../Proposals/proposal';
import type { UpholsteryLine } from '../Records/priceRows';
import type { Fields, Numeric } from '../Records/wire';

// What a save of a price worksheet does to the lists that it was loaded from.

export interface SavedRow {
  id?: Numeric | null;
}

export const actionOf = ({ target }: Change) => target.split('?')[0];

/** For a list whose rows are saved by one action: `member` of the body has them. New rows come with the next answer. */
export function rowsWithChange<T extends SavedRow>(
  rows: T[],
  change: Change,
  action: string,
  member: string,
): T[] {
  if (actionOf(change) !== action) return rows;
  const saved = [change.fields[member] ?? []].flat() as T[];
  return rows.map((row) => {
    const found = saved.find(({ id }) => id != null && sameText(id, row.id));
    // Other screens name and order the lines, perhaps since these were loaded.
    const { description: _name, printOrder: _order, ...inputs } = { ...found } as Fields;
    return { ...row, ...inputs };
  });
}

export const upholsteryWithChange = (
  rows: Record<string, UpholsteryLine>,
  saved: readonly UpholsteryLine[],
): Record<string, UpholsteryLine> =>
  Object.fromEntries(
    Object.entries(rows).map(([at, row]) => [at, { ...row, ...saved.find(({ name }) => name === row.name) }]),
  );

export function wordingsWithChange<T extends SavedRow>(rows: T[], change: Change): T[] {
  if (actionOf(change) === 'deleteWording')
    return rows.filter(({ id }) => !sameText(id, change.fields['id'] as Numeric));
  return rowsWithChange(rows, change, 'updateWording', 'wording');
}

/** What a save changes in the bid's proposal row, if it does. */
function savedProposal(change: Change): Proposal | undefined {
  const { wage, unitsPerMonth, data } = change.fields as Proposal & { data?: Proposal };
  if (actionOf(change) === 'updateProposalForPrice') return data;
  if (actionOf(change) !== 'updateWage') return undefined;
  return { ...(wage != null && { wages: wage }), ...(unitsPerMonth != null && { unitsPerMonth }) };
}

/** `asked` is the body of the read, which names the row's owner and bid. A first save makes the bid's row. */
export function proposalsWithChange(
  rows: Proposal[],
  change: Change,
  asked: Fields,
  bidField: string,
): Proposal[] {
  const saved = savedProposal(change);
  if (!saved || !sameText(change.fields[bidField] as Numeric, asked[bidField] as Numeric)) return rows;
  const [row, ...others] = rows;
  return [{ ...row, ...saved }, ...others];
}
