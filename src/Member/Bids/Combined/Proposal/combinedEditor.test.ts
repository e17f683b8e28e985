/*
 * Runs the editor of a combined bid against a make-believe web site, to check what it keeps, drops
 * and saves when the stored package changes under it. `startEditor` sets up the app and the
 * answers, and `openScreen` then makes an editor as a visit to the screen would. Tests change the
 * variables behind the answers between steps, which plays the part of a colleague or of a later
 * state of the site. The current bid has to be set before the screen is opened.
 */
import type { HttpTestingController } from '@angular/common/http/testing';
import { inject, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HistoryService } from '@/common/Navigation/historyService';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import { ProposalExit } from '@/domain/Bids/Proposals/screens/proposalExit';
import { SampleCheck } from '@/domain/Bids/Proposals/screens/sampleCheck';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { press, shownDialog } from '@/testing/dialogs';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { CombinedEditor } from './combinedEditor';
import { CombinedExit } from './combinedExit';

/**
 * In these rows `id` is the member's own id within package 7, and `reportId` is the id of the bid
 * it holds.
 */
const base = { id: '1', combinedBidId: '7', reportId: '11', module: 'janitorial', position: '1' };
/**
 * A place in the package without a `reportId`, so no bid has been chosen for it yet.
 */
const slot = { id: '2', combinedBidId: '7', position: '2' };
const windows = { ...slot, id: '3', reportId: '14', module: 'window', reportname: 'Windows' };

/**
 * Kept outside the tests so that the timer is stopped even when a test fails; it would otherwise
 * run on into the next one.
 */
let answering: ReturnType<typeof setInterval>;
afterEach(() => clearInterval(answering));

/** `answers` by the last part of the URL; one without an answer fails. */
function answer(http: HttpTestingController, answers: Record<string, () => unknown>) {
  // Each answer is a function that is called when its request comes in, so it gives the data of
  // that moment. Only `undefined` counts as no answer: 0 is sent as a valid reply.
  const answerAll = () => {
    for (const call of http.match(() => true)) {
      const data = answers[call.request.url.split('/').at(-1)!]?.();
      if (data === undefined) call.flush('', { status: 404, statusText: 'Not found' });
      else call.flush(JSON.stringify({ data }));
    }
  };
  // The editor sends some requests only after earlier ones are answered, so one round wouldn't
  // reach them.
  answering = setInterval(answerAll, 5);
}

/**
 * The defaults describe a package with one empty place and nothing measured. `more` is spread
 * last, so a test can replace any of them.
 */
async function startEditor(more: Record<string, () => unknown> = {}) {
  const app = await startBidApp();
  answer(app.http, {
    getReportForBid: () => base,
    getBaseReport: () => base,
    getSecondaryReports: () => [slot],
    getAvailableReports: () => ({}),
    hasMeasurementsOrDayPorter: () => 0,
    checkBidUsage: () => 1,
    getTemplateNamesForBid: () => [],
    getInspectionTemplateNamesForBid: () => [],
    ...more,
  });
  return app;
}

async function openScreen(state = 'filled') {
  // Each call makes a new editor in a child injector, as a new visit does. Services of the app
  // outside this list live on between calls, and that is how choices can outlast a visit.
  const providers = [CombinedEditor, CombinedExit, SampleCheck, SampleTemplates];
  const screen = TestBed.runInInjectionContext(() =>
    Injector.create({ providers, parent: inject(Injector) }),
  );
  const editor = screen.get(CombinedEditor);
  // A test that expects the load to fail passes "failed" here.
  await vi.waitFor(() => expect(editor.load.state()).toBe(state));
  return { editor, exit: screen.get(CombinedExit) };
}

const loadedEditor = async () => (await openScreen()).editor;

it('is about its base again after the page of a member’s measurements was closed', async () => {
  const { active } = await startEditor();
  // The window bid is still the current one, as the page of its measurements left it, while the
  // history names the janitorial base.
  active.makeCurrent(moduleLookupConst.window, '14');
  TestBed.inject(BidHistoryService).setHistory([{ id: '11', module: 'janitorial' }]);
  const params = { isMeasuring: true };
  TestBed.inject(HistoryService).pushHistory({ name: 'member.combined.proposal', params });
  const editor = await loadedEditor();
  expect([editor.trade.key, editor.bidId, active.selectedTrade()?.key]).toEqual([
    'janitorial',
    '11',
    'janitorial',
  ]);
  // The entry for the base has been used up, so a later step back can't meet it again.
  expect(TestBed.inject(BidHistoryService).getBidHistory()).toEqual([]);
});

it('unticks what needs measurements only when the user is told why', async () => {
  const { active } = await startEditor();
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  // `change` takes the tick as it is, though nothing is measured. Only `setBoxesForBid` removes
  // it.
  editor.change(editor.members()!.base, { job: true });
  expect(editor.members()!.base.job).toBe(true);
  editor.setBoxesForBid(editor.members()!.base);
  expect(editor.members()!.base.job).toBe(false);
});

it('saves the rest of the package when a colleague has removed a member', async () => {
  let members: object[] = [slot, windows];
  // "1" answers the saving of the base. There is no answer for "3", so saving the windows gets a
  // 404.
  const { active } = await startEditor({ getSecondaryReports: () => members, 1: () => ({ id: '1' }) });
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  const { base, secondaryBids } = editor.members()!;
  for (const member of [base, secondaryBids[1]]) editor.change(member, { proposal: true });
  expect((await editor.saveCombinedData()).outcome).toBe('failed');
  // The member disappears from the site only after the first save has ended, so the second save
  // has to find that out by itself.
  members = [slot];
  expect((await editor.saveCombinedData()).outcome).toBe('saved');
  expect(editor.members()!.secondaryBids.map(({ id }) => id)).toEqual(['2']);
});

// `undefined` makes the reading of the log fail with a 404. With 0 the reading succeeds, but the
// write that follows has no answer. Neither may stop the package from being saved.
it.each([
  ['read', undefined],
  ['written', 0],
])('saves the package for an e-mail though the log of the highlights can’t be %s', async (_, usage) => {
  const { active } = await startEditor({
    checkBidUsage: () => usage,
    getSecondaryReports: () => [],
    1: () => ({ id: '1' }),
  });
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  editor.change(editor.members()!.base, { proposal: true });
  expect((await editor.saveCombinedData('email')).outcome).toBe('saved');
});

it('keeps unsaved choices for the next visits, until a bid is opened from a list', async () => {
  let stored: object[] | undefined = [windows];
  const { active } = await startEditor({
    getSecondaryReports: () => stored,
    'setActiveReport.php': () => 1,
  });
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  const { base, secondaryBids } = editor.members()!;
  for (const member of [base, secondaryBids[0]]) editor.change(member, { proposal: true });
  // Without a list the next visit fails to load. That visit must not cost the user the choices
  // made before it.
  stored = undefined;
  await openScreen('failed');
  // The stored row has changed too. The result has to combine both: `proposal` from the unsaved
  // choice and `buildingmeasurement` from the site.
  stored = [{ ...windows, buildingmeasurement: '1' }];
  const shown = (await loadedEditor()).members()!;
  expect(shown.base.proposal).toBe(true);
  expect(shown.secondaryBids[0]).toMatchObject({ proposal: true, buildingmeasurement: true });

  await TestBed.inject(BidOpener).openFromList(moduleLookupConst.janitorial, '11');
  // The stored base has no proposal, so `false` shows that opening the bid from a list has dropped
  // the kept choice.
  expect((await loadedEditor()).members()!.base.proposal).toBe(false);
});

it('shows what is stored when the second step of a change fails, and keeps what the base has ticked', async () => {
  let members: object[] = [slot];
  const { active } = await startEditor({
    getSecondaryReports: () => members,
    14: () => ({ id: '14' }),
    // Creating the member succeeds and changes the stored list, so row 3 now stands beside the
    // empty place. The change as a whole still fails, since a later request has no answer.
    CombinedBid_Report: () => (members = [slot, windows]),
  });
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  editor.change(editor.members()!.base, { proposal: true });
  const [empty] = editor.members()!.secondaryBids;
  expect((await editor.selectBid(empty, moduleLookupConst.window, '14')).outcome).toBe('failed');
  // Both rows are on show: the editor has read the package again and doesn't pretend that nothing
  // has happened.
  expect(editor.members()!.secondaryBids.map(({ id }) => id)).toEqual(['2', '3']);
  expect(editor.members()!.base.proposal).toBe(true);
});

it('keeps what isn’t saved of its bids when another is added, with what is ticked meanwhile', async () => {
  let members: object[] = [{ ...windows, proposal: '1', buildingmeasurement: '1' }];
  let tickLate = () => {};
  const { active } = await startEditor({
    getNextPosition: () => 3,
    CombinedBid_Report: () => (members = [...members, { ...slot, position: '3' }]),
    // Calls `tickLate` while the list is being answered, so a choice can change in the middle of
    // adding a bid.
    getSecondaryReports: () => (tickLate(), members),
  });
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  const change = (choices: object) => editor.change(editor.members()!.secondaryBids[0], choices);
  // One choice is changed before the bid is added and the other during it. The stored row keeps
  // "1" for both, so two `false` values at the end can only come from the user's changes.
  change({ buildingmeasurement: false });
  // Set after the first load, which would otherwise call it before there are members to change.
  tickLate = () => change({ proposal: false });
  await editor.addBid();
  expect(editor.members()!.secondaryBids).toMatchObject([
    { proposal: false, buildingmeasurement: false },
    { id: '2' },
  ]);
});

it('takes in no bid that is gone', async () => {
  const create = vi.fn();
  // The empty object is a successful reply without an id, which is how a bid that is gone looks
  // here.
  const { active } = await startEditor({ 14: () => ({}), CombinedBid_Report: create });
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  const [empty] = editor.members()!.secondaryBids;
  expect((await editor.selectBid(empty, moduleLookupConst.window, '14')).outcome).toBe('failed');
  // The bid has to be looked up before anything is written, so that no member is created for it.
  expect(create).not.toHaveBeenCalled();
});

it('leaves a bid as it was put together that its user may not see', async () => {
  // Both members hold the same bid with a stored tick and differ only in `reportname`. The one
  // without a name is the bid that the user may not see.
  const member = { ...slot, reportId: '14', module: 'janitorial', buildingmeasurement: '1' };
  const members = [
    { ...member, id: '3' },
    { ...member, id: '4', reportname: 'Offices' },
  ];
  const { active } = await startEditor({ getSecondaryReports: () => members });
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  const measured = () => editor.members()!.secondaryBids.map((each) => each.buildingmeasurement);
  // Nothing is measured yet.
  await vi.waitFor(() => expect(measured()[1]).toBe(false));
  // The wait above proves that the check of the measurements has had its effect, so the first tick
  // is still there because it was spared and not because the check was late.
  expect(measured()).toEqual([true, false]);
});

it('mails only the bids on show, and none that was moved to another customer', async () => {
  const carpets = { ...windows, id: '4', reportId: '15', module: 'carpet', reportname: 'Carpets' };
  // The answers read this object on each request, so changing it changes what the site has stored.
  const pack = { members: [{ ...windows, proposal: '1' }], linkId: '3' };
  const { active } = await startEditor({
    getBaseReport: () => ({ ...base, proposal: '1', linkId: '3' }),
    getSecondaryReports: () => pack.members,
    getReportDataForMobile: () => ({ id: '14', linkId: pack.linkId }),
    getCounts_forRecord: () => [{ footage: 1 }],
    buildingMeasurementAreaData_byReport: () => [{}],
    ...Object.fromEntries(['1', '3', '4'].map((id) => [id, () => ({ id })])),
  });
  // Replaced so that nothing is composed. Its calls show whether an e-mail got past the checks.
  const composer = vi.spyOn(TestBed.inject(ProposalExit), 'toComposer').mockResolvedValue();
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const { editor, exit } = await openScreen();
  const isRefused = async () => {
    // Not awaited at once: `email` waits for the dialog, which is closed only below.
    const email = exit.email();
    await shownDialog('have changed');
    await press('OK');
    await email;
    return !composer.mock.calls.length;
  };

  // The site now holds carpets where the editor shows windows. The e-mail is refused, and the
  // editor shows the new member for the user to look at first.
  pack.members = [{ ...carpets, proposal: '1' }];
  expect([await isRefused(), editor.members()!.secondaryBids[0].name]).toEqual([true, 'Carpets']);
  // The bid now belongs to customer 8 and its package to customer 3, so it may be neither mailed
  // nor printed.
  pack.linkId = '8';
  expect([await isRefused(), editor.canPrint()]).toEqual([true, false]);
  pack.linkId = '3';
  await editor.renew();
  await exit.email();
  // Counts over the whole test: neither refused attempt has reached the composer.
  expect(composer).toHaveBeenCalledOnce();
});

it('keeps what isn’t saved when it is read anew, and shows again what a bid lacked measurements for', async () => {
  let isMeasured = 0;
  const carpets = { ...windows, id: '4', reportId: '15', module: 'carpet', taskView: 'A' };
  const { active } = await startEditor({
    getBaseReport: () => ({ ...base, jobspecs: '1' }),
    // The second member is made janitorial so that it has job specifications to lose, and the
    // carpets have a stored task view to lose.
    getSecondaryReports: () => [{ ...windows, module: 'janitorial', jobspecs: '1' }, carpets],
    getReportDataForMobile: () => ({ id: '14' }),
    hasMeasurementsOrDayPorter: () => isMeasured,
    buildingMeasurementAreaData_byReport: () => (isMeasured ? [{}] : []),
  });
  active.makeCurrent(moduleLookupConst.janitorial, '11');
  const editor = await loadedEditor();
  const shown = () => [editor.members()!.base, ...editor.members()!.secondaryBids];
  // Without measurements the stored ticks are shown as off, and the task view falls from A to B.
  await vi.waitFor(() =>
    expect(shown()).toMatchObject([{ job: false }, { job: false }, { taskView: { value: 'B' } }]),
  );
  for (const member of shown()) editor.change(member, { proposal: true });
  // From here on the site reports measurements for the bids, while the stored choices stay as they
  // were.
  isMeasured = 1;
  await editor.renew();
  const [first, second, third] = shown();
  // The unsaved proposals survive the new reading, and the job ticks return from the site. What
  // was switched off for lack of measurements must therefore not be kept as if the user had chosen
  // it.
  expect([first, second]).toMatchObject([1, 2].map(() => ({ proposal: true, job: true })));
  expect(third).toMatchObject({ proposal: true, taskView: { value: 'A' } });
});
