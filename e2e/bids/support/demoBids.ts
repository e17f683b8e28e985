import { expect, type Phone } from '../../support/app.ts';
import { store } from '../../support/screens.ts';
import { pathOf } from '../../tour/steps.ts';

/** A bid of the demo data, with its trade as the app stores it. */
export interface DemoBid {
  trade: 'Janitorial' | 'Maid' | 'Carpet' | 'Construction' | 'Tile' | 'Window' | 'Moving' | 'Disinfecting';
  id: string;
}

/** A measured bid of each trade. `server/demo/bids/bids.ts` has others. */
export const demoBids = {
  janitorial: { trade: 'Janitorial', id: '501' },
  carpet: { trade: 'Carpet', id: '504' },
  window: { trade: 'Window', id: '505' },
  disinfecting: { trade: 'Disinfecting', id: '506' },
  maid: { trade: 'Maid', id: '507' },
  moving: { trade: 'Moving', id: '508' },
  construction: { trade: 'Construction', id: '509' },
  tile: { trade: 'Tile', id: '510' },
} satisfies Record<string, DemoBid>;

/** The local storage of a user who works on that bid. Without it, the shell leads to the list. */
export const activeBid = ({ trade, id }: DemoBid) => ({
  bids: JSON.stringify({ [trade.toLowerCase()]: { id } }),
  bidSelectModule: JSON.stringify({ selectedModule: trade }),
});

/**
 * The short way into a bid for a signed-in user: stores it as the active one, and opens a screen below
 * `member.bids.bid` by its URL. Back leads home. The web site's session isn't told.
 */
export async function openBid(phone: Phone, bid: DemoBid, screen = 'info'): Promise<void> {
  const { page, site } = phone;
  await phone.untilSaved();
  // A move inside the shell would keep the bid that it has.
  await page.goto(site.url + pathOf('member.home'));
  await expect(page.getByRole('button', { name: 'Main menu' })).toBeVisible();
  await expect(page.locator('sv-bid')).toHaveCount(0);
  await store(phone, activeBid(bid));
  await page.goto(site.url + pathOf(`member.bids.bid.${screen}`));
  await page.locator('sv-bid > ui-view').waitFor({ state: 'attached' });
}

/** Previews the proposals of the demo's combined bid, as a page of the web site leads to them. */
export async function openCombinedPreview({ page, site }: Phone): Promise<void> {
  await page.evaluate(async (address) => {
    const headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
    await fetch(address, { method: 'POST', headers, body: '{"combinedBidId":"71"}' });
  }, `${site.url}/modules/setActiveCombinedReport.php`);
  await page.goto(site.url + pathOf('member.combined.preview'));
}

export const bidTab = ({ page }: Phone, name: string) =>
  page.locator('sv-bid > sv-tab-bar').getByRole('button', { name, exact: true });
