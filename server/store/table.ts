import type { Call } from '../api/call.ts';

export type Value = string | number | null;
export type Row = Record<string, Value>;
/** A request's fields, before anything has looked at them. */
export type Fields = Record<string, unknown>;

type Rule = (call: Call, row: Row) => boolean;

export interface Table {
  database: string;
  name: string;
  /** Its name in SQLite. */
  sqlName: string;
  key: string;
  columns: string[];
  numbers: string[];
  dates: string[];
  /** A record with nothing in it. */
  empty: Row;
  created?: string;
  /** The column that names the account, which the token fills. */
  accountColumn?: string;
  shared: boolean;
  readOnly: boolean;
  isVisible: Rule;
  isChangeable: Rule;
}

interface Options {
  /** Names with blanks between them; `id` is always there. Every value is kept and answered as a text. */
  columns: string;
  /** The name under which records also carry their id. */
  key?: string;
  /** Columns that sort by their number. */
  numbers?: string;
  /** Kept and answered as ISO texts in UTC. */
  dates?: string;
  /** The date column that the server sets when it creates a record. */
  created?: string;
  /** The site's own rows, which every account reads and none changes. */
  shared?: boolean;
  /** Rows change only through the table's actions. */
  readOnly?: boolean;
  /** Who sees a record, beyond its being the account's own. */
  isVisible?: Rule;
  /** Which of the records they see a user may change or delete. Asked with an empty one before they add one. */
  isChangeable?: Rule;
}

const accountColumns = ['userid', 'userId', 'user_id'];

/** Declares a table by its address, as in `table('Tickets/TicketCategory', { columns: 'userId name' })`. */
export function table(address: string, options: Options): Table {
  const { key = 'id' } = options;
  const [database, name] = address.split('/');
  const dates = words(options.dates);
  if (options.created) dates.push(options.created);
  const columns = [...new Set([...words(options.columns), ...words(options.numbers), ...dates])];
  return {
    database,
    name,
    sqlName: `${database}_${name}`,
    key,
    columns,
    numbers: words(options.numbers),
    dates,
    empty: Object.fromEntries(['id', key, ...columns].map((column) => [column, null])),
    created: options.created,
    accountColumn: columns.find((column) => accountColumns.includes(column)),
    shared: options.shared ?? false,
    readOnly: (options.readOnly || options.shared) ?? false,
    isVisible: options.isVisible ?? (() => true),
    isChangeable: options.isChangeable ?? (() => true),
  };
}

export const isTable = (value: unknown): value is Table => Object.hasOwn(Object(value), 'sqlName');

/** A body may spell the account any of these ways; what counts is the token. */
export const withoutAccount = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => !accountColumns.includes(name)));

const words = (text = '') => text.split(/\s+/).filter(Boolean);
