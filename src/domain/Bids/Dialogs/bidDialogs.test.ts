/*
 * Runs the dialogs of a bid inside a started app, taps their buttons by label, and checks both the
 * result that the opener gets and where the app goes. Pages of the web site are caught by a spy,
 * while moves within the app are read from the router. Requests that make a bid active are
 * answered by hand, which lets a test look at a dialog before and after the answer.
 */
import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { NavigateService } from '@/common/Navigation/navigateService';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { pause } from '@/common/Utils/pause';
import { press, shownDialog } from '@/testing/dialogs';
import { bidHistoryConst, bidModuleConst, fromPriceWarningConst } from '@/wiring/storageKeys';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { startBidApp } from '../testing/startBidApp';
import { BidDialogs } from './bidDialogs';
import { bidOptions, type OptionsMenuData } from './bidOptions';
import { CombinedBidDialogs } from './combinedBidDialogs';

const { carpet, janitorial, maid, moving, window } = moduleLookupConst;
const dialogs = () => TestBed.inject(BidDialogs);
/**
 * Returning true stands for a page that was opened, so no test really leaves the app.
 */
const watchSitePages = () => vi.spyOn(TestBed.inject(NavigateService), 'goToSitePage').mockReturnValue(true);
/**
 * Offers every option for carpet bid 9; `data` is spread last and so replaces any of these.
 */
const openMenu = (data: Partial<OptionsMenuData>) =>
  dialogs().openOptionsMenu({
    options: Object.values(bidOptions),
    trade: carpet,
    bidInfo: { id: '9', name: 'Halls' },
    ...data,
  });

/** Unlike `press`, it waits for the button, whose dialog may stay open. */
async function tap(label: string): Promise<void> {
  // The whole trimmed label has to match, and a label that no button has makes the test fail at
  // the click.
  const buttons = [...(await shownDialog(label)).querySelectorAll('button')];
  buttons.find((button) => button.textContent?.trim() === label)!.click();
}

// A base bid gets its own question because its linked bids are affected too, yet its result is the
// same "deleted". The question for "re-enter" comes from the trade.
it.each([
  ['delete', {}, 'Delete Bid?', 'deleted'],
  ['delete', { combined: { combinedBidId: '71' } }, 'Remove linked bids', 'deleted'],
  ['re-enter', { trade: moving }, 'ALL Layouts?', 'remove'],
])('the menu asks before "%s", and stays open on Cancel', async (entry, data, question, result) => {
  await startBidApp();
  const menu = openMenu(data);
  // The second pass taps the same entry again, which works only if Cancel has left the menu open
  // and ready for another choice.
  for (const answer of ['Cancel', 'OK']) {
    await tap(entry);
    await shownDialog(question);
    await press(answer);
    await pause(0); // No finger is faster than the menu's guard against a second tap.
  }
  expect(await menu).toBe(result);
});

it('a secondary member is not deleted, but leads to its combined bid', async () => {
  const { router, storage, activating } = await startBidApp();
  // The markup in the name must show as plain text: the link is found below by its literal label,
  // tags included.
  const primaryBid = {
    combinedBidId: '71',
    reportId: '1',
    module: 'maidService',
    reportname: 'All <b>in</b>',
  };
  // The menu ends without a result, so its opener deletes nothing, and a second dialog with the
  // link to the combined bid takes its place.
  const menu = openMenu({ combined: { primaryBid } });
  await tap('delete');
  expect(await menu).toBeUndefined();
  await shownDialog('Must first be removed from');
  await tap('All <b>in</b>');
  expect(await activating(Promise.resolve())).toEqual({ moduleName: 'maidService', reportId: '1' });
  await vi.waitFor(() => expect(storage.get(bidModuleConst)).toBe('maidService'));
  expect(router.current.name).toBe('member.combined.proposal');
  expect(storage.get(bidHistoryConst)).toEqual([{ id: '9', module: 'carpet' }]);
});

it("a member's measurements open only once the web site has made it current", async () => {
  const { http } = await startBidApp();
  const [pages, reset] = [watchSitePages(), vi.fn()];
  TestBed.inject(AppEvents).on('resetProposalBoxes', reset);
  // With `memberBidId` the bid is activated through its row in the combined bid, hence the request
  // to `goToReportFromCombined.php` below.
  const prompt = dialogs().openEnterMeasurementsModal({ trade: maid, memberBidId: '9' });
  await tap('Areas');
  (await sent(http, '/goToReportFromCombined.php')).flush('', { status: 500, statusText: 'Error' });
  await shownDialog('could not be opened');
  // After the failed request the prompt is still open and no page was opened.
  expect([prompt.ended, pages.mock.calls]).toEqual([false, []]);

  // Closes the message about the failure; the prompt beneath it must accept a second try.
  await press('OK');
  await tap('Areas');
  (await sent(http, '/goToReportFromCombined.php')).flush('');
  expect(await prompt.result).toBe(true);
  expect(pages.mock.calls).toEqual([['/modules/maidService/_/task/areaMeasurements']]);
  expect(reset).toHaveBeenCalledOnce();
});

it("the price warning leads to the price tab, or for a window bid to the web site's page", async () => {
  const { router, storage, activating } = await startBidApp();
  const pages = watchSitePages();
  // Both trades run as on a phone, but window bids have `warnsToPricePage` set and so take the way
  // to the web site.
  for (const trade of [window, carpet]) {
    const warning = dialogs().openPriceWarningModal({ trade, id: '9' });
    await tap('Go to PRICE');
    // A page of the web site needs the bid to be active first, so this request has to be answered
    // before the warning resolves. Carpet stays in the app and sends none here.
    if (trade === window) expect(await activating(warning)).toMatchObject({ reportId: '9' });
    expect(await warning).toBe('price');
  }
  // One call for two trades: carpet added none and went to its own state, checked next.
  expect(pages.mock.calls).toEqual([['/modules/window/_/task/priceGenerator']]);
  await vi.waitFor(() => expect(router.current.name).toBe('member.bids.bid.price.carpet'));
  expect([router.params['navigateFromModal'], storage.get(fromPriceWarningConst)]).toEqual([true, '1']);
});

it("on a desktop the links lead to the web site's pages, and store only which bid is open", async () => {
  const { activating } = await startBidApp();
  vi.spyOn(TestBed.inject(BrowserService), 'isMobile').mockReturnValue(false);
  // Taken before the first dialog, so that keys stored at the start of the app don't count as new.
  const [pages, before] = [watchSitePages(), Object.keys(localStorage)];
  for (const trade of [carpet, janitorial]) {
    // Carpet would stay in the app on a phone, as the test above shows; here it must open a page
    // too.
    const warning = dialogs().openPriceWarningModal({ trade, id: '9' });
    await tap('Go to PRICE');
    await activating(warning);
  }
  // The link's address is made of the base bid's data, 71 and maidService, not of carpet bid 9,
  // from which the dialog was opened.
  const base = { combinedBidId: '71', reportId: '1', module: 'maidService', reportname: 'All in' };
  TestBed.inject(CombinedBidDialogs).openRemoveCBModal(base, { id: '9', module: 'carpet' });
  await tap('All in');
  expect(pages.mock.calls.flat()).toEqual([
    '/modules/carpet/_/task/priceGenerator',
    '/Mobile/#/member/bids/bid/price/janitorial',
    '/modules/combinedBid/?combinedBidId=71&fromModule=maidService',
  ]);
  // Compares the full list of keys in order, so one more stored key, such as a flag meant for the
  // phone screens, fails the test.
  expect(Object.keys(localStorage)).toEqual([...before, 'bidSelectModule', 'writtenByApp', 'bids']);
});
