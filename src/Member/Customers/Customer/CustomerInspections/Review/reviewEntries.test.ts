import type { ReviewRecipient } from '@/domain/Inspections/email/inspectionEmailTables';
import { reviewEntries } from './reviewEntries';

it.each([
  [['Opened', 'Delivered', 'Sent'], 'Sent'],
  [['Returned', 'Sent'], 'Returned'],
  [['Opened'], 'Opened'],
  [['Bounced', null], undefined],
])('shows for recipients that are %j the status %s', (statuses, shown) => {
  const rows = statuses.map((statusType) => ({ id: '5', statusType }) as ReviewRecipient);
  const other = { id: '15', statusType: 'Returned' } as ReviewRecipient;
  const [entry, ...more] = reviewEntries([...rows, other]);
  expect(entry).toEqual({ first: rows[0], recipients: rows, status: shown });
  expect(more).toMatchObject([{ first: other }]);
});
