import type { Rule } from '../rights/rules.ts';

export type Value = string | number | null;
export type Row = Record<string, Value>;
/** A request's fields, before anything has looked at them. */
export type Fields = Record<string, unknown>;

export interface GuardedColumns {
  columns: string[];
  seenBy: Rule;
  changedBy: Rule;
}

export interface Table {
  database: string;
  name: string;
  /** Its name in SQLite. */
  sqlName: string;
  key: string;
  columns: string[];
  numbers: string[];
  dates: string[];
  days: string[];
  /** A record with nothing in it. */
  empty: Row;
  created?: string;
  /** The column that names the account, which the token fills. */
  accountColumn?: string;
  shared: boolean;
  seenBy: Rule;
  changedBy: Rule;
  addedBy: Rule;
  deletedBy: Rule;
  guarded: GuardedColumns[];
  actionsOnly: boolean;
  fixedRows?: Fields[];
}

interface Options {
  /** Names with blanks between them; `id` is always there. Every value is kept as a text, and answered so but for ids. */
  columns: string;
  /** The name under which records also carry their id. */
  key?: string;
  /** Columns that sort by their number. */
  numbers?: string;
  /** Kept as ISO texts in UTC. `api/writtenDates.ts` gives them the form in which they are answered. */
  dates?: string;
  /** Dates of which only the day in UTC is kept. */
  days?: string;
  /** The date column that the server sets when it creates a record. */
  created?: string;
  /** The site's own rows, the same for every account. */
  shared?: boolean;
  /** Who in the account sees a record. */
  seenBy: Rule;
  /** Who may add a record, and change one that they see. */
  changedBy: Rule;
  /** Who of those may add one; all of them unless given. */
  addedBy?: Rule;
  /** Who may delete a record that they see; `changedBy` unless given. */
  deletedBy?: Rule;
  /** Further columns that fewer people see or change than the rest of the record. For others they read as null. */
  guarded?: { columns: string; seenBy: Rule; changedBy?: Rule }[];
  /** No plain create, save or delete: rows change only through the table's actions. */
  actionsOnly?: boolean;
  /** The rows of a shared table that never changes, each with its `id`. They are written at every start. */
  fixedRows?: Fields[];
}

const accountColumns = ['userid', 'userId', 'user_id'];

/** Declares a table by its address, such as "Tickets/TicketCategory". The rules are in `rights/rules.ts`. */
export function table(address: string, options: Options): Table {
  const { key = 'id', seenBy, changedBy, addedBy = changedBy, deletedBy = changedBy } = options;
  const [database, name] = address.split('/');
  const days = words(options.days);
  const dates = [...words(options.dates), ...days];
  if (options.created) dates.push(options.created);
  const guarded = (options.guarded ?? []).map((guard) => ({
    columns: words(guard.columns),
    seenBy: guard.seenBy,
    changedBy: guard.changedBy ?? guard.seenBy,
  }));
  const columns = [
    ...new Set([
      ...words(options.columns),
      ...words(options.numbers),
      ...dates,
      ...guarded.flatMap((guard) => guard.columns),
    ]),
  ];
  return {
    database,
    name,
    sqlName: `${database}_${name}`,
    key,
    columns,
    numbers: words(options.numbers),
    dates,
    days,
    empty: Object.fromEntries(['id', key, ...columns].map((column) => [column, null])),
    created: options.created,
    accountColumn: columns.find((column) => accountColumns.includes(column)),
    shared: options.shared ?? false,
    seenBy,
    changedBy,
    addedBy,
    deletedBy,
    guarded,
    actionsOnly: options.actionsOnly ?? false,
    fixedRows: options.fixedRows,
  };
}

export const isTable = (value: unknown): value is Table => Object.hasOwn(Object(value), 'sqlName');

/** A body may spell the account any of these ways; what counts is the token. */
export const withoutAccount = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => !accountColumns.includes(name)));

const words = (text = '') => text.split(/\s+/).filter(Boolean);
