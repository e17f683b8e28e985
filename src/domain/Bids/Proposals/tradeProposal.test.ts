/*
 * Drives real entries of the trade table through the proposal functions, so both the mapping code
 * and the column names of those trades are under test. One set of choices goes out through
 * `toSave`, is wrapped as a waiting change and comes back through `writtenSettings` and
 * `readProposal`. The other cases follow a janitorial write into the bid's record and clear what
 * depends on measurements.
 */
import type { Change } from '@/common/Requests/changes';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import { bidWithChange } from '../Records/bidChanges';
import { readProposal, toSave, withoutMeasured, writtenSettings, type TradeProposal } from './tradeProposal';

const chosen: TradeProposal = { proposal: true, work: false, measurement: true, taskView: 'A' };

/**
 * Holds just `target` and `fields`, which is all that `writtenSettings` reads. Later `fields` win
 * over the saved choices.
 */
const savedAs = (trade: TradeKey, fields: object) =>
  ({
    target: 'setProposalSettingsByReportId',
    fields: { reportId: '5', ...toSave(moduleLookupConst[trade], chosen), ...fields },
  }) as unknown as Change;

// Tile sends Y or N, disinfecting 1 or 0 under names of its own. It saves `useWorkspecs`, while
// the bid's record spells it `useWorkSpecs`, so saved names must be mapped to read names before
// `readProposal` can use them.
it.each([
  ['tile', { proposal: 'Y', measurement: 'Y', work: 'N', taskView: 'A' }],
  ['disinfecting', { proposal: '1', measurement: '1', useWorkspecs: '0', workSpecs: 'A' }],
] as const)('a saved %s proposal is read back from the write that waits', (key, sent) => {
  const trade = moduleLookupConst[key];
  expect(toSave(trade, chosen)).toEqual(sent);
  const written = writtenSettings(trade, savedAs(key, {}))!;
  expect([written.id, readProposal(trade, written.fields)]).toEqual(['5', chosen]);
  // An absent flag reads as false, and any `taskView` other than A reads as B.
  expect(readProposal(trade, {})).toEqual({
    proposal: false,
    work: false,
    measurement: false,
    taskView: 'B',
  });
});

it("a bid's record has the proposal's choices, or its next save would undo them", () => {
  const { janitorial } = moduleLookupConst;
  const data = { reportid: '5', ps_job: 'Y', inspectionId: '3' };
  const change = { target: 'setReportProposalData', fields: { data } } as unknown as Change;
  expect(bidWithChange(janitorial, { reportid: '5', ps_job: 'N' }, change)).toMatchObject({
    ps_job: 'Y',
    inspectionid: '3',
  });
});

// Both start with `work` on. Carpet loses `measurement` alone, moving loses `work` too; `proposal`
// and `taskView` pass through untouched.
it.each([
  ['carpet', { ...chosen, work: true, measurement: false }],
  ['moving', { ...chosen, work: false, measurement: false }],
] as const)('an unmeasured %s bid keeps only what needs no measurements', (key, left) => {
  expect(withoutMeasured(moduleLookupConst[key], { ...chosen, work: true })).toEqual(left);
});
