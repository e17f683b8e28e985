/*
 * Checks how a member's view becomes its row: which sample id is stored, and under which field
 * each value ends up.
 */
import { prepareCombinedBidData } from './combinedMemberView';

// The flag follows the id that is found: with no id, or "0", it is stored as "0" although the
// switch is on. A template just chosen (6) wins over the stored one (4).
it.each([
  [{ includeTicket: true }, '0', null],
  [{ includeTicket: true, sampleTicketId: '0' }, '0', null],
  [{ includeTicket: false, sampleTicketId: '4' }, '0', null],
  [{ includeTicket: true, sampleTicketId: '4' }, '1', '4'],
  [{ includeTicket: true, sampleTicketId: '4', sampleTicket: { id: 6 } }, '1', '6'],
])('%j includes a sample ticket: %s', (view, includeTicket, ticketId) => {
  expect(prepareCombinedBidData(view)).toMatchObject({ includeTicket, ticketId, inspectionId: null });
});

it('stores switches under their own fields, and highlights as JSON', () => {
  expect(
    prepareCombinedBidData({ job: true, direct: true, badge: { checked: true, order: 3 } }),
  ).toMatchObject({
    jobspecs: '1',
    jobPromo: '0',
    ticketPromo: '1',
    taskView: 'B',
    badgeData: '{"checked":true,"order":3}',
  });
});
