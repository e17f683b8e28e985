type Fields = Readonly<Record<string, unknown>>;

export const isTicked = (row: Fields, field: string): boolean =>
  row[field] === true || String(row[field]) === '1';

/** Flags that are read as 1 or 0, but travel to the server as true or false. A row of changes may lack some. */
export const withFlags = <Row extends object>(row: Row, flags: readonly string[]): Row => ({
  ...row,
  ...Object.fromEntries(
    flags.filter((flag) => flag in row).map((flag) => [flag, isTicked(row as Fields, flag)]),
  ),
});
