import { Refusal } from '../refusal.ts';
import type { SignedIn } from '../session/signedIn.ts';
import type { FindOptions, Records } from '../store/records.ts';
import type { Fields, GuardedColumns, Row, Table, Value } from '../store/table.ts';
import { toStored } from '../store/values.ts';
import type { Rule } from './rules.ts';

/**
 * The account's records as one user may see and change them. Routes, actions and pages all go through here, so
 * a table's rules are applied in this one place. A read is never refused, since a 403 logs the user out: what
 * they may not see isn't there.
 */
export class UserRecords {
  constructor(
    private readonly all: Records,
    private readonly user: SignedIn,
  ) {}

  find(table: Table, where: Fields = {}, options: Omit<FindOptions, 'limit'> = {}): Row[] {
    // Filtering or sorting by a hidden column would give its value away.
    const asked = [...Object.keys(where), options.sort?.replace(/^-/, '')];
    const guards = table.guarded.filter(({ columns }) => columns.some((column) => asked.includes(column)));
    return this.all
      .find(table, where, options)
      .filter((row) => [table, ...guards].every(({ seenBy }) => this.passes(seenBy, row)))
      .map((row) => this.withoutHidden(table, row));
  }

  first(table: Table, where: Fields = {}): Row | undefined {
    return this.find(table, where)[0];
  }

  get(table: Table, id: unknown): Row | undefined {
    return this.first(table, { id: id ?? null });
  }

  count(table: Table, where: Fields = {}): number {
    return this.find(table, where).length;
  }

  /** Counts hidden records too, for questions such as "is it still in use?". */
  countInAccount(table: Table, where: Fields): number {
    return this.all.count(table, where);
  }

  /** One column of hidden records too, for values that have to be unique in the account. */
  valuesInAccount(table: Table, column: string): Value[] {
    return this.all.find(table, {}).map((row) => row[column]);
  }

  mayChange(table: Table, id: unknown): boolean {
    const row = this.visible(table, id);
    return row !== undefined && this.passes(table.changedBy, row);
  }

  create(table: Table, fields: Fields): Row {
    const row = changed(table, table.empty, fields);
    for (const rule of [table.seenBy, table.changedBy, table.addedBy])
      this.require(table, rule, row, `add a ${table.name}`);
    return this.withoutHidden(table, this.all.create(table, this.changeable(table, row, fields)));
  }

  save(table: Table, id: unknown, fields: Fields): Row {
    const row = this.rowToChange(table, id);
    // Also as it will be, or a user could turn a record of their own into a colleague's.
    this.require(table, table.changedBy, changed(table, row, fields), `change this ${table.name}`);
    return this.withoutHidden(table, this.all.save(table, id, this.changeable(table, row, fields))!);
  }

  /** Deleting twice is no failure, since the first reply may have been lost. */
  remove(table: Table, id: unknown) {
    const row = this.visible(table, id);
    if (!row) return;
    this.require(table, table.deletedBy, row, `delete this ${table.name}`);
    this.all.remove(table, { id });
  }

  /**
   * All of the account's records, without rules, for what has to follow from a change: the bids of a customer
   * follow it, whoever owns them. Refuses a user who may not change that record.
   */
  forChangeOf(table: Table, id: unknown): Records {
    this.requireChangeable(table, id);
    return this.all;
  }

  /**
   * The same for reading the parts of a record: where there are thousands, asking for each whether the user sees
   * it takes too long. Nothing when they don't see the record itself.
   */
  forPartsOf(table: Table, id: unknown): Records | undefined {
    return this.visible(table, id) && this.all;
  }

  /** Refuses with 404 when the user doesn't see the record, and with 403 when they may only read it. */
  requireChangeable(table: Table, id: unknown): void {
    this.rowToChange(table, id);
  }

  private rowToChange(table: Table, id: unknown): Row {
    const row = this.visible(table, id);
    if (!row) throw new Refusal(404, `There is no ${table.name} ${String(id)}`);
    this.require(table, table.changedBy, row, `change this ${table.name}`);
    return row;
  }

  private visible(table: Table, id: unknown): Row | undefined {
    const row = this.all.get(table, id);
    return row && this.passes(table.seenBy, row) ? row : undefined;
  }

  private withoutHidden(table: Table, row: Row): Row {
    const hidden = this.closedColumns(table, row, 'seenBy');
    for (const column of hidden) if (column in row) row[column] = null;
    return row;
  }

  /** The app sends whole records back, so a column that the user may not change is ignored, not refused. */
  private changeable(table: Table, row: Row, fields: Fields): Fields {
    const closed = this.closedColumns(table, row, 'changedBy');
    return Object.fromEntries(Object.entries(fields).filter(([column]) => !closed.includes(column)));
  }

  private closedColumns(table: Table, row: Row, rule: Exclude<keyof GuardedColumns, 'columns'>): string[] {
    return table.guarded.flatMap((guard) => (this.passes(guard[rule], row) ? [] : guard.columns));
  }

  /**
   * What the user wouldn't see lies below or at something that was deleted or withdrawn meanwhile. They are told so,
   * since a 403 would log them out with what they have typed.
   */
  private require(table: Table, rule: Rule, row: Row, what: string) {
    if (this.passes(rule, row)) return;
    if (!this.passes(table.seenBy, row)) throw new Refusal(404, `There is no such place for a ${table.name}`);
    throw new Refusal(403, `You may not ${what}`);
  }

  private passes(rule: Rule, row: Row): boolean {
    return rule(this.user, row, this);
  }
}

/** The record as it would be stored with these fields. Its id isn't the sender's to set. */
function changed(table: Table, row: Row, fields: Fields): Row {
  const sent = table.columns.filter((column) => Object.hasOwn(fields, column));
  return {
    ...row,
    ...Object.fromEntries(sent.map((column) => [column, toStored(table, column, fields[column])])),
  };
}
