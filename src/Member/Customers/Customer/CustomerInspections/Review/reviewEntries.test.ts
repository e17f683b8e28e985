/*
 * Checks how rows of the e-mail history are grouped by id and given one status, and how a row's
 * options become numbers.
 */
import type { ReviewRecipient } from '@/domain/Inspections/email/inspectionEmailTables';
import { optionsAsSent, reviewEntries } from './reviewEntries';

it.each([
  [['Opened', 'Delivered', 'Sent'], 'Sent'],
  [['Returned', 'Sent'], 'Returned'],
  [['Opened'], 'Opened'],
  [['Bounced', null], undefined],
])('shows for recipients that are %j the status %s', (statuses, shown) => {
  const rows = statuses.map((statusType) => ({ id: '5', statusType }) as ReviewRecipient);
  // This row has an id of its own, so it must form a second entry and must not lend its 'Returned'
  // to the first.
  const other = { id: '15', statusType: 'Returned' } as ReviewRecipient;
  const [entry, ...more] = reviewEntries([...rows, other]);
  expect(entry).toEqual({ first: rows[0], recipients: rows, status: shown });
  expect(more).toMatchObject([{ first: other }]);
});

it('opens a review as sent although its entry lacks some options', () => {
  const options = Object.values(
    optionsAsSent({ scoreHistory: '1', linkToInspection: null } as ReviewRecipient),
  );
  expect(options).toEqual([0, 0, 0, 1, 0, 0, 0]);
});
