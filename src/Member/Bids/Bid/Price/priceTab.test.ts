/*
 * Tests how a new PriceTab chooses its first view, and how edits of a bid's wordings become
 * unsaved, saved or dropped. The first test goes through the router and builds tabs by hand, since
 * the choice is made in the constructor. The others call openLines, which builds the tab and the
 * wording lines in one injector over faked lists, and then compare the lines with what
 * CheckChangesService reports.
 */
import { inject, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { WorksheetLists } from '@/domain/Bids/Worksheets/worksheetLists';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { press, shownDialog } from '@/testing/dialogs';
import { navFromProposalOptionsConst } from '@/wiring/storageKeys';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { WordingLines } from './Decision/wordingLines';
import { PriceTab } from './priceTab';

const { carpet, janitorial } = moduleLookupConst;

// The decision view opens when exactly one of the two origins holds. With both, true equals true
// and the worksheet stays. A janitorial bid disregards the warning, so its last row compares false
// with false and stays on the worksheet too.
it.each([
  ['worksheet', 'from a tab', carpet, false, false],
  ['decision', 'from the proposal’s options', carpet, true, false],
  ['decision', 'from the warning that no price is named', carpet, false, true],
  ['worksheet', 'from both', carpet, true, true],
  ['worksheet', 'from the warning, for a janitorial bid', janitorial, false, true],
])('opens the %s %s', async (view, _, trade, fromOptions, navigateFromModal) => {
  const { storage, router } = await startBidApp();
  if (fromOptions) storage.set(navFromProposalOptionsConst, 'true');
  await router.go('member.bids.bid.price.carpet', { navigateFromModal });
  const shell = { provide: BidShell, useValue: { trade } };
  // A new injector for each call, because a second get from the same one would return the first
  // tab, whose constructor has already run.
  const newTab = () =>
    TestBed.runInInjectionContext(() =>
      Injector.create({ providers: [MemberFrame, PriceTab, shell], parent: inject(Injector) }).get(PriceTab),
    );
  expect(newTab().view()).toBe(view);

  // Leaving and coming back without the parameter must not repeat the choice: the mark in the
  // storage was used up by the first tab.
  await router.go('member.bids.bid.info');
  await router.go('member.bids.bid.price.carpet');
  expect(newTab().view()).toBe('worksheet');
});

/** The lines of carpet bid 9, which `actions` write to. */
async function openLines(getWordings: () => object[], actions: object) {
  await startBidApp();
  // The function is called again with each read, so a test can alter what is stored between two
  // reads. The actions stand in for the writes of the carpet service.
  const lists = { services: { carpet: actions }, getWordings: async () => getWordings() };
  const parent = TestBed.inject(Injector);
  const injector = Injector.create({
    providers: [
      MemberFrame,
      PriceTab,
      WordingLines,
      { provide: BidShell, useValue: { trade: carpet, bid: () => ({ id: '9' }) } },
      { provide: WorksheetLists, useValue: lists },
    ],
    parent,
  });
  const lines = injector.get(WordingLines);
  // The lines are empty until this read has ended, and the tests take their first line right after
  // it.
  await lines.read();
  return { tab: injector.get(PriceTab), lines };
}

/**
 * Asks the service of the whole app, the same one that the tab's constructor lets follow
 * worksheetChanged.
 */
const isUnsaved = () => TestBed.inject(CheckChangesService).getCheckChanges();

it('asks again about a description that is edited after "Don\'t Save"', async () => {
  const { lines } = await openLines(() => [{ id: '1', wording: 'Weekly' }], {});
  // Two rounds are needed: the first leaves by "Don't Save", and the second shows that the next
  // edit counts as unsaved again.
  for (const wording of ['Daily', 'Monthly']) {
    lines.change(lines.wordings()[0], { wording });
    expect(isUnsaved()).toBe(true);
    // Not awaited here, because the answer comes with the press of the button below. Waiting for
    // it first would never end.
    const answer = TestBed.inject(CheckChangesService).mayLeave();
    await shownDialog('Changes NOT Saved').then(() => press("Don't Save"));
    expect([await answer, isUnsaved()]).toEqual([true, false]);
  }
});

it('a changed price stays unsaved whatever becomes of the wordings, and a deleted wording is not', async () => {
  const deleteWording = async () => ({ outcome: 'saved' });
  const { tab, lines } = await openLines(() => [{ id: '1', wording: 'Weekly' }, { id: '2' }], {
    deleteWording,
  });
  const [line, second] = lines.wordings();

  // Stands for a dialog in which the user has already pressed OK, so the deletion goes on without
  // a press.
  const answer = { result: Promise.resolve(true) } as DialogHandle<boolean>;
  const modals = TestBed.inject(ModalService);
  vi.spyOn(modals, 'openOkCancelModal').mockReturnValue(answer);
  vi.spyOn(modals, 'openSaveModal').mockImplementation(vi.fn());
  await lines.deleteWording(second);
  // The other line must be the very same object as before, and the deletion itself leaves nothing
  // to save.
  expect([lines.wordings(), isUnsaved()]).toEqual([[line], false]);

  // Marks the worksheet as changed, which is kept apart from the state of the wordings.
  tab.highlight('wage');
  lines.change(line, { wording: 'Daily' });
  // Back to the stored text, so the wording has no change left. What remains unsaved comes from
  // the wage alone.
  lines.change(line, { wording: 'Weekly' });
  expect(isUnsaved()).toBe(true);
});

it('keeps what was typed in the other wordings when one is added, as unsaved', async () => {
  const stored = [{ id: '1', wording: 'Weekly', price: '90' }];
  // Adds the blank line to the stored list before it answers, so the read that follows the
  // addition finds two lines.
  const addDescription = async () => (stored.push({ id: '2', wording: '', price: '' }), { outcome: 'saved' });
  // A copy for each read, so that the later push does not alter a list that the lines already
  // hold.
  const { lines } = await openLines(() => [...stored], { addDescription });
  vi.spyOn(TestBed.inject(ModalService), 'openSaveModal').mockImplementation(vi.fn());
  lines.change(lines.wordings()[0], { wording: 'Daily', price: '120' });
  await lines.addBlankDescription();
  // The stored first line still says "Weekly" at 90, so a plain new read would lose what was
  // typed.
  expect(lines.wordings()).toMatchObject([{ wording: 'Daily', price: '120' }, { id: '2' }]);
  expect(isUnsaved()).toBe(true);
  // Putting the stored values back shows that the edit was compared with the stored line, not with
  // the typed text.
  lines.change(lines.wordings()[0], stored[0]);
  expect(isUnsaved()).toBe(false);
});

it('saves each wording on its own, and tells the text of one whose line is gone', async () => {
  let stored: object[] = [{ id: '1' }, { id: '2' }, { id: '3' }];
  const updateWording = vi.fn(async () => ({ outcome: 'saved' }));
  const { lines } = await openLines(() => stored, { updateWording });
  const [first, second, third] = lines.wordings();
  lines.change(first, { wording: 'Weekly' });
  lines.change(second, { wording: 'Stairs, at', price: '80' });
  lines.change(third, { wording: 'Lobby' });
  stored = [{ id: '1' }, { id: '3', wording: 'Hall' }];
  await lines.save();
  // The text and the price of the lost line, joined by a space, so that the user can still copy
  // them.
  await shownDialog('Stairs, at 80');
  await press('OK');
  expect(updateWording.mock.calls).toMatchObject([
    [{ wording: [{ id: '1', wording: 'Weekly' }] }, {}, 'Weekly'],
    [{ wording: [{ id: '3', wording: 'Lobby' }] }, {}, 'Lobby'],
  ]);

  stored = [{ id: '1', wording: 'Weekly' }];
  await lines.renew();
  expect([lines.wordings(), isUnsaved()]).toEqual([stored, false]);
});
