import { expect, it } from 'vitest';
import { apiActions } from '../tables/actions.ts';
import { apiTables } from '../tables/index.ts';
import { addressKey } from './aliases.ts';

const repeated = (names: string[]) => names.filter((name, at) => names.indexOf(name) !== at);

// Declarations lie in many files, and the second of a name would hide the first unnoticed.
it('declares no table and no action twice, and no action of an unknown table', () => {
  const actions = apiActions.flatMap(({ table, actions }) =>
    Object.keys(actions).map((name) => `${table.sqlName}/${name.toLowerCase()}`),
  );
  expect(repeated(actions)).toEqual([]);
  expect(repeated(apiTables.map(({ database, name }) => addressKey(database, name)))).toEqual([]);
  expect(apiActions.filter(({ table }) => !apiTables.includes(table))).toEqual([]);
});
