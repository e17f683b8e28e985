import type { FastifyRequest } from 'fastify';
import { userStats } from '../tables/account/tables.ts';
import { alert, alertStatus } from '../tables/alerts/tables.ts';
import { checklist } from '../tables/checklists/tables.ts';
import { timesheet } from '../tables/timeClock/tables.ts';
import { addressKey } from './aliases.ts';

/** These answer ISO texts such as "2026-12-28T17:00:00", all others "2026/12/28 17:00:00". Both are UTC. */
const isoTables = new Set(
  [alert, alertStatus, checklist, timesheet, userStats].map(({ database, name }) =>
    addressKey(database, name),
  ),
);

/** As records keep their dates. A quote that is part of a text has a backslash before it, and doesn't match. */
const keptDates = /"(\d{4})-(\d\d)-(\d\d)T(\d\d:\d\d:\d\d)\.\d{3}Z"/g;

/** Gives the dates of an answer the form in which they leave the service. */
export async function writeDates({ url }: FastifyRequest, _reply: unknown, answer: unknown) {
  const [, database, table] = /^\/(?:api|inspections)\/([^/]+)\/([^/?]+)/.exec(url) ?? [];
  if (!database || typeof answer !== 'string') return answer;
  const isIso = isoTables.has(addressKey(database, table));
  return answer.replace(keptDates, isIso ? '"$1-$2-$3T$4"' : '"$1/$2/$3 $4"');
}
