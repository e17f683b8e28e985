/*
 * Lists the screens for choosing a bid and for its general information, including the warnings
 * that come up when a bid is changed. The list is reached through the main menu, the information
 * by opening a demo bid directly. Rows about a change stop once the warning is there and don't
 * confirm it, because other rows use the same bids.
 */
import { bid, demoBids } from '../bidRoutes.ts';
import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { inTurn, tap, type Step } from '../steps.ts';

/**
 * The name is added without a dash, so '' gives "bids/list" and '-open' gives "bids/list-open".
 */
const list = (name: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/list${name}`,
  state: 'member.bids.select',
  user: 'master',
  shows,
  steps,
});
/**
 * The trade is the label in the menu, such as "Move In/Out".
 */
const listOf = (trade: string) => inTurn(to.mainMenu, tap('Bids'), tap(trade));

const info = (name: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/info-${name}`,
  state: 'member.bids.bid.info',
  user: 'master',
  shows,
  steps,
});
const janitorial = bid(demoBids.janitorial);
/**
 * Two bids that are linked as a combined bid. The same steps give different warnings on the base
 * and on the secondary one, so the rows come in pairs.
 */
const [base, secondary] = [bid({ trade: 'Janitorial', id: '512' }), bid({ trade: 'Carpet', id: '513' })];
/**
 * Picks the new person and goes no further; the warning follows from the choice.
 */
const assignToTom = inTurn(tap(/^Assigned:/), tap('Tom Becker', 'option'));

/**
 * In the reminder row, user stands after the spread, so "admin" replaces the "master" that list()
 * sets.
 */
export const rows: Row[] = [
  list('', 'Select Existing', listOf('Move In/Out')),
  list('-open', 'Main Street nightly', listOf('Janitorial'), tap(/^Bid:/)),
  // Shown once to each user, so no other row may take "admin" to this list.
  { ...list('-reminder', 'Important Reminders', listOf('Disinfecting')), user: 'admin' },
  info('janitorial', '5 days/wk.', janitorial),
  info('maid', '2 1/2', bid(demoBids.maid)),
  info('tile', 'Twice a Year', bid(demoBids.tile)),
  info('moving', 'Apartment', bid(demoBids.moving)),
  info('customer', 'Harbor Dental', bid(demoBids.window), tap('Customer Info')),
  info('notes', 'Cancel', janitorial, tap('Expand notes')),
  info('menu', 'create copy', janitorial, tap('Menu')),
  info(
    'change-customer',
    'Will re-assign',
    bid(demoBids.carpet),
    tap('Change'),
    tap(/^Customer:/),
    tap('Cascade Dental', 'option'),
  ),
  info('change-frequency', 'Changing frequency', janitorial, tap(/^Frequency:/), tap('Monthly', 'option')),
  info('assign-base', 'Will change all bids', base, assignToTom),
  info('assign-secondary', 'Must change', secondary, assignToTom),
  info('remove-base', 'Must remove linked Combined Bid', base, tap('Change')),
  info('remove-secondary', 'Must first be removed from', secondary, tap('Change')),
];
