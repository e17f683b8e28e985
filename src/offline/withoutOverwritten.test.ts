import { api } from '@/wiring/settings';
import { withoutOverwritten } from './withoutOverwritten';

const change = (path: string, body: object | null) => ({
  owner: '7',
  type: body ? ('SAVE' as const) : ('DELETE' as const),
  url: `${api}/${path}`,
  query: null,
  params: body && JSON.stringify(body),
  requestKey: 'k',
  recordName: null,
});
const record = 'Janitorial/Customer/1';
const lines = 'Carpet/Report_Worktype/updateWorktype';
const settings = 'Janitorial/Report/setReportProposalData';

it.each<[string, object | null, object | null, object | null]>([
  [record, { id: '1', notes: 'Key', city: 'Salem' }, { id: '1', city: 'Bend' }, { id: '1', notes: 'Key' }],
  [record, { id: '1', city: 'Salem' }, { city: 'Bend', notes: '' }, null],
  [record, { id: '1', customerId: '4' }, { id: '1', customerId: '5' }, null],
  [record, null, { city: 'Bend' }, null],
  [record, { city: 'Salem' }, null, null],
  // Rows by their ids, whatever else is in the lists
  [
    lines,
    {
      worktype: [
        { id: '1', n: 1 },
        { id: '2', n: 1, m: 1 },
        { id: '3', n: 1 },
      ],
    },
    {
      worktype: [
        { id: 3, n: 2 },
        { id: 2, n: 2 },
      ],
    },
    {
      worktype: [
        { id: '1', n: 1 },
        { id: '2', m: 1 },
      ],
    },
  ],
  [
    lines,
    { reportId: '1', floors: [{ id: '1', n: 1 }] },
    { reportId: '1', floors: [{ id: '1', n: 2 }] },
    null,
  ],
  // New rows have no ids yet
  [lines, { reportId: '1', floors: [{ n: 1 }] }, { reportId: '1', floors: [{ n: 2 }] }, null],
  [
    lines,
    { reportId: '1', floors: [{ id: '1', n: 1 }, { n: 1 }] },
    { reportId: '1', floors: [{ n: 2 }] },
    { reportId: '1', floors: [{ id: '1', n: 1 }] },
  ],
  // Sets of settings
  [
    settings,
    { data: { reportid: '8', ps_job: 'Y', ticketId: '3' } },
    { data: { reportid: '8', ticketId: '4' } },
    { data: { reportid: '8', ps_job: 'Y' } },
  ],
  [
    'carpet/Report/changeAssignedUser',
    { reportId: '8', userAccessId: '3' },
    { reportId: '8', userAccessId: '4' },
    null,
  ],
])('of a change to %s with %j, one with %j leaves %j', (path, older, newer, left) => {
  const [rest] = withoutOverwritten([change(path, older)], change(path, newer));
  expect(rest ? JSON.parse(rest.params!) : null).toEqual(left);
});

it.each<[string, object, object]>([
  ['Janitorial/Customer', { name: 'A' }, { name: 'A' }],
  [settings, { data: { reportid: '8', ps_job: 'Y' } }, { data: { reportid: '9', ps_job: 'N' } }],
  ['Window/Floor/saveCount', { id: '1', field: 'inside', value: 1 }, { id: '1', field: 'outside', value: 2 }],
  ['Window/Floor/savePaneCount', { paneInfo: { count: 1 } }, { paneInfo: { count: 2 } }],
  ['Tickets/Ticket/archive', { n: 1 }, { n: 1 }],
])('leaves a change to %s with %j whole after one with %j', (path, older, newer) => {
  const row = change(path, older);
  expect(withoutOverwritten([row], change(path, newer))).toEqual([row]);
});
