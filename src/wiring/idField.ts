import { api } from './settings';

/** The member with a record's id, by the URL of its table. Only janitorial bids have another name for it. */
export const idFieldOf = (table: string): string =>
  table === `${api}/Janitorial/Report` ? 'reportid' : 'id';
