/*
 * Lists the price screens of the trades, mostly as a set: the price itself, the work behind it,
 * the decision and its wording. Each trade has one way to its screen, and the rows add taps to
 * that. Wording is reached through "Decision", so those rows need both taps in that order. The
 * rows only open and expand things, which lets them share one bid for each trade.
 */
import { expect } from '../../support/app.ts';
import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { inTurn, tap, tapText, type Step } from '../steps.ts';

/**
 * row('tile-work', 'tile', ...) gives the name "bids/price-tile-work" and the state
 * "member.bids.bid.price.tile".
 */
const row = (name: string, screen: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/price-${name}`,
  state: `member.bids.bid.price.${screen}`,
  user: 'master',
  shows,
  steps,
});

/** A section comes into view once it is open, though not to its end when the text is large. */
const openSection = (title: string, last: string): Step =>
  inTurn(tap(title), async ({ page }) => {
    // With exact, "In & Out" must be the whole text of the element, so longer texts that contain
    // it don't count. The locator searches anew each time it is used, so it doesn't matter if the
    // section is still opening here.
    const end = page.getByText(last, { exact: true });
    // Waits for the text to appear, and scrolls only if it isn't in view yet.
    await end.scrollIntoViewIfNeeded();
    // Tries again until some part of the text is on the screen, so the step doesn't end while the
    // page is still moving.
    await expect(end).toBeInViewport();
  });

/**
 * The screen given to bid() lacks the "member.bids.bid." that the row's state has.
 */
const carpet = bid(demoBids.carpet, 'price.carpet');
const tile = bid(demoBids.tile, 'price.tile');
/**
 * Hides the browser's global window in this file, where the name means the way to the window
 * cleaning price.
 */
const window = bid(demoBids.window, 'price.window');
const construction = bid(demoBids.construction, 'price.construction');
/**
 * The demo bid is called "disinfecting", but its screen is "disinfect".
 */
const disinfect = bid(demoBids.disinfecting, 'price.disinfect');
const maid = bid(demoBids.maid, 'price.maid');
const moving = bid(demoBids.moving, 'price.moving');

/**
 * A row's steps may be given one by one or joined with inTurn, as in "carpet-wording"; they run in
 * the same order.
 */
export const rows: Row[] = [
  row('carpet', 'carpet', 'Recalculate', carpet),
  row('carpet-work', 'carpet', 'Your price', carpet, tap('Show Work'), tap('Upholstery')),
  row('carpet-decision', 'carpet', 'Add Description', carpet, tap('Decision')),
  row(
    'carpet-wording',
    'carpet',
    'Select frequency...',
    inTurn(
      carpet,
      tap('Decision'),
      tap('Wording'),
      tapText('Complete Cleaning of Carpet using Dry Shampoo method'),
    ),
  ),
  row('tile', 'tile', 'Clean + Seal', tile),
  row('tile-work', 'tile', 'Your price', tile, tap('Show Work')),
  row('window', 'window', 'Includes', window),
  row('window-work', 'window', 'Your total', window, tap('Show Work'), tap('Gutter Cleaning')),
  row('window-includes', 'window', 'Include in Total', window, tap('Includes')),
  row('window-decision', 'window', 'Add Description', window, tap('Decision')),
  row('construction', 'construction', 'TOTAL', construction),
  row(
    'construction-windows',
    'construction',
    'In & Out',
    construction,
    openSection('Window Cleaning', 'In & Out'),
  ),
  row('construction-decision', 'construction', 'Add Description', construction, tap('Decision')),
  row('construction-wording', 'construction', 'Floors', construction, tap('Decision'), tap('Wording')),
  row('disinfect', 'disinfect', 'TOTAL', disinfect),
  row('disinfect-work', 'disinfect', 'Your price', disinfect, tap('Show Work')),
  row('disinfect-decision', 'disinfect', 'Add Description', disinfect, tap('Decision')),
  row(
    'disinfect-wording',
    'disinfect',
    'Professional Disinfecting Service Using Fogger',
    disinfect,
    tap('Decision'),
    tap('Wording'),
  ),
  row('maid', 'maid', 'Maid - Weekly', maid),
  row('maid-decision', 'maid', 'Add Description', maid, tap('Decision')),
  row('maid-wording', 'maid', 'Initial Cleaning:', maid, tap('Decision'), tap('Wording')),
  row('moving', 'moving', 'Units/mo', moving),
  row('moving-decision', 'moving', 'Add Description', moving, tap('Decision')),
  row('moving-wording', 'moving', 'lock-out charge', moving, tap('Decision'), tap('Wording')),
];
