/*
 * Checks how queued writes are laid over stored data: `bidWithChange` for a single record,
 * `bidsWithChange` for a user's list. Each change is first resolved to a bid id and new values,
 * and an id that doesn't match leaves the data as it was. Ids such as 12 and 112 show that the
 * whole id has to match, not a part of it.
 */
import { expect, it } from 'vitest';
import type { Change } from '@/common/Requests/changes';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { bidsWithChange, bidWithChange } from './bidChanges';
import type { MobileBid } from './loadedBid';

it('applies the saves and reassignments of this bid alone, under both spellings', () => {
  // Order matters: the save sets owner 1, then the reassignment sets 2, which stays. The last
  // action names bid 12 as well, but its target isn't one that changes the record, so owner 4 is
  // never taken over.
  const changes = [
    { kind: 'save', target: '12', fields: { reportname: 'B', linkId: '8', userAccess_id: '1' } },
    { kind: 'action', target: 'changeAssignedUser', fields: { reportId: '12', userAccessId: '2' } },
    { kind: 'save', target: '112', fields: { notes: 'of another bid' } },
    { kind: 'action', target: 'changeAssignedUser', fields: { reportId: '112', userAccessId: '3' } },
    { kind: 'action', target: 'updateFrequencyForBid', fields: { reportId: '12', userAccessId: '4' } },
  ] as unknown as Change[];
  const stored: MobileBid = { reportid: '12', reportname: 'A', name: 'A', customerId: '7', notes: 'own' };
  // `name`, `customerId` and `userAccessId` repeat `reportname`, `linkId` and `userAccess_id`. A
  // write carries only the latter, so customer 7 must become 8 along with `linkId`.
  expect(
    changes.reduce((bid, change) => bidWithChange(moduleLookupConst.janitorial, bid, change), stored),
  ).toEqual({
    reportid: '12',
    reportname: 'B',
    name: 'B',
    linkId: '8',
    customerId: '8',
    userAccess_id: '2',
    userAccessId: '2',
    notes: 'own',
  });
});

it('takes over the wage that the price of a disinfecting bid was saved with', () => {
  // The action is recognised by the part before the question mark; the bid's id is taken from the
  // fields. The request's `wage` lands in the record's `wages`.
  const target = 'updateWage?db=Janitorial&id=12';
  const change = { kind: 'action', target, fields: { id: '12', wage: '21.50' } } as unknown as Change;
  const after = (id: string) => bidWithChange(moduleLookupConst.disinfecting, { id, wages: '18.00' }, change);
  expect([after('12').wages, after('112').wages]).toEqual(['21.50', '18.00']);
});

// The list belongs to user 61, so passing bid 2 to 62 removes it, while passing it to 61 changes
// nothing. Deletes name the bid as `reportId` or `bidId`. A carpet save carries `reportName`, yet
// the new name must appear under the list's `reportname`.
it.each([
  ['janitorial', { kind: 'action', target: 'delete', fields: { reportId: '2' } }, ['Halls']],
  ['disinfecting', { kind: 'action', target: 'deleteBid', fields: { bidId: '2' } }, ['Halls']],
  [
    'carpet',
    { kind: 'action', target: 'changeAssignedUser', fields: { reportId: '2', userAccessId: '62' } },
    ['Halls'],
  ],
  [
    'carpet',
    { kind: 'action', target: 'changeAssignedUser', fields: { reportId: '2', userAccessId: '61' } },
    ['Halls', 'Lobby'],
  ],
  ['carpet', { kind: 'save', target: '2', fields: { reportName: 'Atrium' } }, ['Halls', 'Atrium']],
  ['carpet', { kind: 'save', target: '12', fields: { reportName: 'Atrium' } }, ['Halls', 'Lobby']],
] as const)("a user's %s bids after %j are %j", (key, change, names) => {
  const bids = [
    { id: '1', datecreated: '', reportname: 'Halls' },
    { id: '2', datecreated: '', reportname: 'Lobby' },
  ];
  const after = bidsWithChange(moduleLookupConst[key], bids, change as unknown as Change, '61');
  expect(after.map(({ reportname }) => reportname)).toEqual(names);
});
