import { isSure, type Outcome } from './journal';
import type { StandIn, StoredRow } from './standIn';

/** Records that everybody changes, and the fields that they write to. The path is that of their table. */
export const sharedRecords = {
  customer: { path: 'Janitorial/Customer', ids: ['13'], fields: ['notes', 'title', 'website'] },
  building: { path: 'Janitorial/CustomerBuilding', ids: ['13'], fields: ['notes', 'title'] },
  bid: { path: 'Carpet/Report', ids: ['504'], fields: ['notes', 'title'] },
  // A line travels whole, so it counts as one field.
  wording: { path: 'Carpet/User_WorkTypeWording', ids: ['1', '2'], fields: ['wording'] },
  timesheet: { path: 'Janitorial/EmployeeTimesheet', ids: ['5'], fields: ['notes'] },
  ticket: { path: 'Tickets/Ticket', ids: ['704'], fields: ['description', 'officeNotes', 'directions'] },
  inspection: { path: 'Janitorial/Inspections', ids: ['1'], fields: ['notes', 'name'] },
  room: { path: 'Carpet/Report_Area_Room', ids: ['1'], fields: ['description', 'qty', 'sqft'] },
  price: { path: 'Janitorial/Users_proposals', ids: ['3'], fields: ['userhours', 'wages', 'finalprice'] },
} as const;
export type SharedKind = keyof typeof sharedRecords;
export const sharedKinds = Object.keys(sharedRecords) as SharedKind[];

export interface SharedField {
  kind: SharedKind;
  id: string;
  name: string;
}

const decimals: Partial<Record<string, number>> = {
  userhours: 1,
  wages: 2,
  finalprice: 2,
  qty: 0,
  sqft: 1,
};

/** What stands for a text in that field: a price and a room take figures, each of which is written once too. */
export function valueIn({ name }: Pick<SharedField, 'name'>, text: string): string {
  const digits = decimals[name];
  return digits === undefined ? text : (100 + Number(/n(\d+)/.exec(text)![1])).toFixed(digits);
}

interface Written {
  field: string;
  author: string;
  outcome?: Outcome;
  /** How often its author has saved it: after a failure, once more. */
  saves: number;
  /** How often the server has taken it. */
  landings: number;
}

/**
 * What several people have written to the same fields. Last is what the server took last: a change that waited counts
 * from then on, and so does one that was set aside. Every text is written once, so each may arrive in its field only
 * once for each save, and after the older ones of its author. Whatever else arrives undoes somebody's work.
 */
export class SharedFields {
  readonly faults: string[] = [];
  /** In the order written. */
  private readonly texts = new Map<string, Written>();
  private readonly stored = new Map<string, string | null>();

  constructor(private readonly server: StandIn) {}

  /** From now on, after each request that the server answers. */
  watch(): void {
    for (const kind of sharedKinds)
      for (const id of sharedRecords[kind].ids)
        for (const name of sharedRecords[kind].fields) {
          const field = keyOf({ kind, id, name });
          this.stored.set(field, this.read(field));
        }
    this.server.afterAnswer = () => this.look();
  }

  recordOf(kind: SharedKind, id: string): StoredRow {
    return this.server.rows(tableOf(sharedRecords[kind].path)).find((row) => row.id === id)!;
  }

  /** Before the server can have it, and again when the same text is still in the form that is saved next. */
  writes(text: string, author: string, field: SharedField): void {
    const written = this.texts.get(text) ?? { field: keyOf(field), author, saves: 0, landings: 0 };
    written.saves++;
    this.texts.set(text, written);
  }

  /** What its author hears. */
  ended(text: string, outcome: Outcome): void {
    this.texts.get(text)!.outcome = outcome;
  }

  private look(): void {
    for (const [field, before] of this.stored) {
      const value = this.read(field);
      if (value === before) continue;
      this.stored.set(field, value);
      const text = this.texts.get(value ?? '');
      if (text?.field !== field || !this.mayLand(text))
        this.faults.push(`${field} went from ${before} back to ${value}`);
      if (text) text.landings++;
    }
  }

  /** Somebody may have written over it since. */
  isReplaced(text: string): boolean {
    const { field, landings } = this.texts.get(text)!;
    return landings > 0 && this.stored.get(field) !== text;
  }

  /** What was confirmed and has never arrived, though its author has written nothing newer there. */
  lost(): string[] {
    return [...this.texts]
      .filter(([, text]) => !text.landings && isConfirmed(text))
      .filter(([, text]) => !this.newer(text).some((each) => each.landings || isConfirmed(each)))
      .map(([text, { field }]) => `${text} never arrived in ${field}`);
  }

  private mayLand(text: Written): boolean {
    const isLate = this.newer(text).some((each) => each.landings && isConfirmed(each));
    return text.landings < text.saves && !isLate;
  }

  private newer(text: Written): Written[] {
    const all = [...this.texts.values()];
    return all
      .slice(all.indexOf(text) + 1)
      .filter(({ field, author }) => field === text.field && author === text.author);
  }

  private read(field: string): string | null {
    const [path, id, name] = field.split(' ');
    return this.server.valueOf(tableOf(path), id, name);
  }
}

const tableOf = (path: string) => path.replace('/', '_');

const isConfirmed = ({ outcome }: Written) => !!outcome && isSure(outcome);

const keyOf = ({ kind, id, name }: SharedField) => `${sharedRecords[kind].path} ${id} ${name}`;
