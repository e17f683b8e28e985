/*
 * Checks that a read of the members which was already under way when one of them was saved still
 * gives the saved choices.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { CombinedBidReportsService } from './combinedBidReportsService';

const row = (id: string, proposal: string) => ({ id, combinedBidId: '7', proposal });

// Row 3 comes back with proposal "0", as it was before the save, and must be given as "1", while
// row 2 keeps its "0".
it.each([
  ['a list', [row('2', '0'), row('3', '0')]],
  ['an object', { a: row('2', '0'), b: row('3', '0') }],
])('a member that was saved meanwhile keeps its choices in %s of members', async (_, answer) => {
  const { http } = await startApp();
  const service = TestBed.inject(CombinedBidReportsService);
  const reading = service.getSecondaryReports({ combinedBidId: '7' });
  const read = await sent(http, 'getSecondaryReports');
  const saving = service.save('3', row('3', '1'));
  (await sent(http, 'CombinedBid_Report/3')).flush('{"data":{}}');
  await saving;
  read.flush(JSON.stringify({ data: answer }));
  expect(Object.values(await reading).map(({ proposal }) => proposal)).toEqual(['0', '1']);
});
