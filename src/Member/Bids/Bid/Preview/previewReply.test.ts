/*
 * Checks previewRequest, readSettings and readPreviewReply as plain functions, with no server.
 * Saved choices go in and the request body comes out; then made-up replies, which are bare arrays,
 * go in and named inputs come out. The replies are built so that a value under the wrong name
 * shows at once, since the position is all that tells one entry from another.
 */
import type { Fields } from '@/domain/Bids/Records/wire';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { previewRequest, readPreviewReply, readSettings } from './previewReply';

const { janitorial, carpet, maid, moving, disinfecting } = moduleLookupConst;
const blank = { workspecs: null, taskView: null };
const common = { task: 'preview', load: true, addressSource: '' };

it("asks with the bid's saved choices, under each trade's names", () => {
  const settings = { ps_proposal: 'Y', ps_measurement: 'N' };
  // toEqual passes over undefined properties, so the jobspecs that these settings lack needn't be
  // listed.
  expect(previewRequest(carpet, settings, blank)).toEqual({ ...common, proposal: 'Y', ...blank });
  expect(previewRequest(moving, settings, blank)).toEqual({
    ...common,
    proposal: 'Y',
    workspecs: null,
    layoutmeasurement: 'N',
  });
  const flags = readSettings(disinfecting, { useProposal: '1', useMeasurement: 0, useWorkSpecs: 1 });
  expect(flags).toEqual({ ps_proposal: 'Y', ps_measurement: 'N', ps_job: 'Y' });

  // Just '1' counts as checked: the 'Y' of the uniform and the supervision that isn't stored both
  // give '0'.
  const highlight = (checked: unknown) => JSON.stringify({ checked, order: 2 });
  const stored = { ps_area: 'Y', jobPromo: '1', badgeData: highlight('1'), uniformData: highlight('Y') };
  expect(previewRequest(janitorial, stored, blank)).toMatchObject({
    areahours: '1',
    includeJobHighlight: '1',
    includeBadgeHighlight: '1',
    includeUniformHighlight: '0',
    includeSupervisionHighlight: '0',
  });
});

/**
 * The first six entries that carpet and maid replies share; what follows starts at position 6, the
 * sections.
 */
const general = (user: Fields, print: Fields, ...more: unknown[]) => [
  user,
  print,
  '',
  'Y',
  'Y',
  'Y',
  ...more,
];

it('reads a reply by position', () => {
  // The name with the table in front wins, so the 'N' is not used.
  const numbered = { Report_Proposal__cb_pagenumbers: 'Y', cb_pagenumbers: 'N' };
  const reply = general(
    { users__companyname: 'Bright' },
    numbered,
    [],
    [],
    'Sizes',
    'A',
    [],
    'Own',
    'N',
    'Y',
  );
  // The saved 'N' replaces the reply's 'Y' for the proposal, while the empty measurement leaves
  // the reply's 'Y'.
  expect(readPreviewReply(carpet, { ps_proposal: 'N', ps_measurement: '' }, reply)).toMatchObject({
    companyName: 'Bright',
    showPageNumbers: true,
    formatCL: false,
    includeProposal: 'N',
    includeBuildingMeasurements: 'Y',
    buildingMeasurements: 'Sizes',
    taskView: 'A',
    customSectionsData: 'Own',
    includeCoverLetter: 'N',
    includeCoverPage: 'Y',
  });

  // Each entry is its own position, so an expected 16 means that the name stands at position 16 of
  // the layout.
  const janitorialReply = Array.from({ length: 51 }, (_, at) => at);
  expect(readPreviewReply(janitorial, { badgeData: '{"order":"5"}' }, janitorialReply)).toMatchObject({
    customSectionsData: 16,
    sampleTicket: 25,
    sampleInspection: 34,
    badgeHighlightData: 42,
    badgeOrder: 5,
    disinfectHighlightData: 50,
  });
});

it.each([
  ['Tidy Homes', { users__maidService_companyname: 'Tidy Homes', users__companyname: 'Bright' }],
  ['Bright', { users__maidService_companyname: '', users__companyname: 'Bright' }],
])('names the company %s', (name, user) => {
  const inputs = readPreviewReply(
    maid,
    {},
    general(user, { cb_pagenumbers: 'Y', Report_Proposal__formatcoverletter: 'Y' }),
  );
  expect([inputs.companyName, inputs.showPageNumbers, inputs.formatCL]).toEqual([name, true, true]);
});
