import { parseAnswer } from '@/common/Requests/answer';
import { tableOf, targetOf } from '@/common/Requests/changeKind';
import { addsRecord } from '@/common/Requests/subject';
import { sameText } from '@/common/Utils/sameText';
import { recordWords } from '@/wiring/recordWords';
import { measuredIn, measurementsOf } from './measuredRoom';
import type { NewRequest } from './requestQueue';
import { toCall } from './requestRow';

/**
 * A queued change in words that its author recognises, such as: Changing the notes of a customer. A room is told with its
 * size, in the author's units, and its floor, so that it can be entered again.
 */
export function describeChange(row: NewRequest, isMetric = false): string {
  const { type, url, params, recordName } = row;
  const table = tableOf(url);
  const rest = targetOf(url);
  const all = Object.entries(parseAnswer(params) ?? {});
  // A janitorial bid has its id under two names.
  const fields = Object.fromEntries(
    all.filter(([name, value]) => !(/id$/i.test(name) && sameText(value as string, rest))),
  );
  const subject = subjectOf(table.split('/').at(-1)!);
  const room = measuredIn(table, rest, fields);
  const name = recordName ?? fields['name'] ?? fields['buildingname'] ?? room?.description;
  const named = name
    ? `the ${subject} “${String(name)}”`
    : `${/^[aeio]/.test(subject) ? 'an' : 'a'} ${subject}`;
  const record = [named, room && measurementsOf(room, isMetric)].filter(Boolean).join(', ');

  if (type === 'DELETE') return `Deleting ${record}`;
  if (addsRecord(toCall(row))) return `Adding ${record}`;
  // Only what an action does to its table is told: its name is made for programmers.
  if (!/^\d+$/.test(rest)) return `${rest.startsWith('delete') ? 'Deleting' : 'Changing'} ${record}`;
  const [field, ...others] = Object.keys(fields).filter(inWords);
  return field && !others.length && name !== fields[field]
    ? `Changing the ${inWords(field)} of ${record}`
    : `Changing ${record}`;
}

/** The last part of "Report_Area_Room" says what a row is. */
function subjectOf(table: string): string {
  return recordWords[table] ?? inWords(table.split('_').at(-1)!);
}

/** "CustomerBuilding" is "customer building". */
function inWords(name: string): string {
  return recordWords[name] ?? name.replace(/(?<=[a-z])(?=[A-Z])|_/g, ' ').toLowerCase();
}
