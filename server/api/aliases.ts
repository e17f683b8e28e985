/** Other names that the app uses for a database. */
const databases = new Map([
  ['jnaitorial', 'janitorial'],
  ['davudorer', 'janitorial'],
  ['disinfect', 'janitorial'],
  ['disinfecting', 'janitorial'],
]);

/** The one form of a table's address: in lower case, and without the prefixes of carpet and tile tables. */
export function addressKey(database: string, table: string): string {
  const name = database.toLowerCase();
  return `${databases.get(name) ?? name}/${table.toLowerCase()}`.replace(
    /(?<=^carpet\/)cp_|(?<=^tile\/)hw_/,
    '',
  );
}
