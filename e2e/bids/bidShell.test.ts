/*
 * Tests the frame around a bid's screens: the tabs that a trade gets, what remains usable when
 * loading fails, and where an address leads that doesn't fit. Bids are opened through the shared
 * helper, while unsuitable screens are entered by address, since no tab leads to them.
 */
import { addressOf } from '../../src/wiring/states/testing/addressOf.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { enterAddress } from '../support/screens.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';

const tabs = ({ page }: Phone) => page.locator('sv-bid > sv-tab-bar').getByRole('button');

test('each trade has its own tabs, which lead to its own screens', async ({ phone, page }) => {
  await phone.signIn();
  const trades = [
    [demoBids.janitorial, ['Info', 'Areas', 'Price', 'Proposal', 'Follow-up'], 'janitorial'],
    [demoBids.window, ['Info', 'Panes', 'Price', 'Proposal'], 'window'],
    [demoBids.moving, ['Info', 'Layouts', 'Price', 'Proposal'], 'moving'],
    [demoBids.disinfecting, ['Info', 'Areas', 'Price', 'Proposal'], 'disinfect'],
  ] as const;
  for (const [bid, titles, price] of trades) {
    await openBid(phone, bid);
    await expect(tabs(phone)).toHaveText(titles);
    // The full ratio requires the last tab to lie entirely within the screen, so that a row of
    // five tabs is not cut off at its edge.
    await expect(tabs(phone).last()).toBeInViewport({ ratio: 1 });
    await bidTab(phone, 'Price').click();
    await expect(page).toHaveURL(new RegExp(`/bid/price/${price}$`));
  }
});

test('a bid that fails to load can be left or tried again', async ({ phone, page, site }) => {
  await phone.signIn();
  await openBid(phone, demoBids.carpet);
  // Planted after the bid has opened once, so it is the reload that fails. Changing tabs must
  // still work then, and the retry has to load the bid on the tab chosen meanwhile.
  await site.server.add({ address: 'getReportDataForMobile', effect: 'fail', times: 1 });
  await page.reload();
  await expect(page.getByText("This bid couldn't be loaded")).toBeVisible();
  await bidTab(phone, 'Price').click();
  await expect(page).toHaveURL(/price\/carpet$/);
  await expect(page.getByRole('button', { name: 'Back' })).toBeVisible();

  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('sv-bid > ui-view')).toBeAttached();
  // The screen inside has filled the header after the shell cleared it.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/member\/home/);
});

test('without an active bid the shell leads to the list', async ({ phone, page, site }) => {
  await phone.signIn();
  // Signed in, but no bid has been opened, so the address has nothing to show.
  await page.goto(`${site.url}/Mobile/#/member/bids/bid/info`);
  await expect(page).toHaveURL(/bids\/select/);
});

test('a screen that the trade lacks leads to its measuring tab', async ({ phone, page }) => {
  const errors: string[] = [];
  // Gathers console lines that start with either word. The redirects below must leave none, as the
  // last check demands an empty list.
  page.on('console', (line) => /^(ERROR|Transition)/.test(line.text()) && errors.push(line.text()));
  await phone.signIn();
  for (const [bid, tab, screens] of [
    [demoBids.window, 'panes', ['express', 'areasForm', 'areasOptionsJan', 'areasOptionsMulti.area']],
    [demoBids.janitorial, 'areas', ['areasOptionsMulti.total', 'expressPanes', 'panesForm', 'panes']],
  ] as const) {
    // The first is entered with the shell, the others from inside it.
    await openBid(phone, bid, screens[0]);
    await expect(page.locator(`sv-${tab}`)).toBeVisible();
    for (const screen of screens.slice(1)) {
      await bidTab(phone, 'Info').click();
      // The tab from the previous round must have left first, or the check after entering the
      // address could pass on the old screen.
      await expect(page.locator(`sv-${tab}`)).toHaveCount(0);
      await enterAddress(phone, addressOf(`member.bids.bid.${screen}`));
      await expect(page.locator(`sv-${tab}`), screen).toBeVisible();
    }
  }
  expect(errors).toEqual([]);
});
