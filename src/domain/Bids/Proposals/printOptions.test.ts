/*
 * Tests the way from a stored record to the screen's data and back, with the rules for templates
 * and for missing highlights.
 */
import { readHighlights } from './highlights';
import { prepareBidData, readPrintOptions, type ProposalData } from './printOptions';

const stored = {
  reportid: '5',
  ps_proposal: 'Y',
  ps_measurement: 'N',
  ps_job: 'Y',
  ps_area: 'N',
  jobPromo: '1',
  timesheetPromo: '0',
  ticketPromo: '0',
  inspectionPromo: '1',
  includeTimesheet: '0',
  includeTicket: '0',
  ticketId: '4',
  includeInspection: '1',
  inspectionId: null,
  screeningData: '{"checked":true,"order":0,"isAlt":1}',
  suppliesData: '{"checked":false,"order":1,"isAlt":0}',
  uniformData: '{"checked":false,"order":2,"isAlt":0}',
  badgeData: '{"checked":false,"order":3,"isAlt":0}',
  supervisionData: '{"checked":false,"order":4,"isAlt":0}',
  samedayData: '{"checked":false,"order":5,"isAlt":0}',
  testingData: '{"checked":false,"order":6,"isAlt":0}',
  disinfectData: '{"checked":true,"order":7,"isAlt":0}',
};

it('saves a proposal as it was read, and remembers the template of a page that is off', () => {
  // Reading leaves the templates out, so the ticket's is put back by hand. Its id 4 must survive
  // although `includeTicket` is "0".
  const data = { ...readPrintOptions('5', stored), sampleTicket: { id: 4 }, system: true };
  expect(prepareBidData(data)).toEqual({ ...stored, showSystem: '1', showService: '0' });
});

// A chosen id of 0 still takes precedence over a stored one, but gives null because a template's
// id must be above zero.
it.each<[Partial<ProposalData>, string | null]>([
  [{ sampleTicket: { id: 0 } }, null],
  [{ sampleTicketId: '3' }, '3'],
  [{ sampleTicketId: '3', sampleTicket: { id: 6 } }, '6'],
  [{}, null],
])('with %j the ticket template is %s', (data, ticketId) => {
  expect(prepareBidData({ id: '5', ...data }).ticketId).toBe(ticketId);
});

// `badge` is missing, so even the `uniform` that was switched on here gives way to the copy's,
// which is off.
it('takes all highlights from the copy when one is missing', () => {
  const copy = { id: '5', ...readHighlights(stored) };
  const { badge: _, ...rest } = { ...copy, uniform: { checked: true, order: 2 } };
  expect(prepareBidData(rest, copy)).toMatchObject({
    uniformData: stored.uniformData,
    badgeData: stored.badgeData,
  });
});
