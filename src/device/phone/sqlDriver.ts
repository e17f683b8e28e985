import type { SqlDriver } from '../sql/types';

export async function openPhoneSql(name: string): Promise<SqlDriver> {
  throw new Error(name);
}
