export type SqlValue = string | number | null;
export type SqlRow = Record<string, SqlValue>;

export interface SqlResult<Row = SqlRow> {
  rows: Row[];
  /** The id of the row that an INSERT added, else 0. */
  insertId: number;
  /** How many rows an INSERT, UPDATE or DELETE changed, else 0. */
  rowsAffected: number;
}

export interface Sql {
  /** Runs one statement, its values bound to the `?` marks in their order. Phones know no RETURNING. */
  execute<Row = SqlRow>(sql: string, params?: readonly SqlValue[]): Promise<SqlResult<Row>>;
}

export interface SqlDatabase extends Sql {
  /** False when the browser offers no lasting place: the rows then go with the page. */
  readonly persistent: boolean;

  /**
   * Runs all of `work` or, when it fails, nothing of it. Within it use only the `sql` it is given: a statement
   * of the database itself waits for the transaction to end, and so for ever.
   */
  transaction<T>(work: (sql: Sql) => Promise<T>): Promise<T>;

  close(): Promise<void>;
}

export interface SqlAnswer {
  rows: SqlRow[];
  rowsAffected: number;
  /** Whatever SQLite says the last added row was, also long after. */
  lastRowId: number;
}

/** What runs the statements: one for phones, one for browsers, one for unit tests. */
export interface SqlDriver {
  readonly persistent: boolean;
  run(sql: string, params: readonly SqlValue[]): Promise<SqlAnswer>;
  begin(): Promise<void>;
  commit(): Promise<void>;
  rollback(): Promise<void>;
  close(): Promise<void>;
}
