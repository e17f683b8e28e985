/*
 * Maps each trade to the app states, web site paths and wording used to measure, price and propose
 * its bids. A helper fills in a complete set of defaults from a folder name and a price state, and
 * a trade either takes that set as it is or spreads it and replaces single fields. `ByTrade`
 * requires an entry for every key, so a new trade doesn't compile until it has one here.
 */
import type { StateName } from '../stateName';
import type { ByTrade } from './tradeKey';

/** Which screens and pages of the web site serve a trade's bids, and what they are called. */
export interface ScreenColumns {
  measureTab: 'Areas' | 'Layouts' | 'Panes';
  measureState: StateName;
  /** What the user enters on that tab. */
  measureKind: 'measurements' | 'counts';
  /**
   * The window path ends in a slash and the others don't, so anything appended has to allow for
   * both.
   */
  measurePage: string;
  reenterQuestion: string;
  /**
   * Janitorial and moving bids share `areasOptionsJan`; the other trades keep the default.
   */
  optionsState: StateName;
  priceState: StateName;
  /**
   * A path, not a state name: janitorial's goes through `/Mobile/#/`, the others end in
   * `priceGenerator`.
   */
  priceUrl: string;
  /** The no-price warning leads to `priceUrl` on a phone too. */
  warnsToPricePage: boolean;
  proposalState: StateName;
  hasFollowUps: boolean;
  /** Its list shows each user the reminders for disinfecting work, once. */
  hasReminder: boolean;
}

/**
 * `navName` is the folder in both paths and can differ from the trade's key: maid passes
 * `maidService`, which gives `/modules/maidService/_/task/priceGenerator`. The price state is
 * passed separately because it ends in `maid`.
 */
const screens = (navName: string, priceState: StateName): ScreenColumns => ({
  measureTab: 'Areas',
  measureState: 'member.bids.bid.areas',
  measureKind: 'measurements',
  measurePage: `/modules/${navName}/_/task/areaMeasurements`,
  reenterQuestion: 'Remove ALL measurements from ALL Areas?',
  optionsState: 'member.bids.bid.areasOptionsMulti.total',
  priceState,
  priceUrl: `/modules/${navName}/_/task/priceGenerator`,
  warnsToPricePage: false,
  proposalState: 'member.bids.bid.proposal2',
  hasFollowUps: false,
  hasReminder: false,
});

/**
 * Overrides must follow the spread, or the defaults would replace them.
 */
export const screenColumns: ByTrade<ScreenColumns> = {
  janitorial: {
    ...screens('janitorial', 'member.bids.bid.price.janitorial'),
    optionsState: 'member.bids.bid.areasOptionsJan',
    priceUrl: '/Mobile/#/member/bids/bid/price/janitorial',
    proposalState: 'member.bids.bid.proposal',
    hasFollowUps: true,
  },
  maid: screens('maidService', 'member.bids.bid.price.maid'),
  carpet: screens('carpet', 'member.bids.bid.price.carpet'),
  construction: screens('constructionCleaning', 'member.bids.bid.price.construction'),
  tile: screens('tile', 'member.bids.bid.price.tile'),
  window: {
    ...screens('window', 'member.bids.bid.price.window'),
    measureTab: 'Panes',
    measureState: 'member.bids.bid.panes',
    measureKind: 'counts',
    measurePage: '/modules/window/_/task/paneCounts/',
    reenterQuestion: 'Remove ALL pane counts?',
    warnsToPricePage: true,
  },
  moving: {
    ...screens('moving', 'member.bids.bid.price.moving'),
    measureTab: 'Layouts',
    measurePage: '/modules/moving/_/task/layoutMeasurements',
    reenterQuestion: 'Remove ALL measurements from ALL Layouts?',
    optionsState: 'member.bids.bid.areasOptionsJan',
  },
  disinfecting: {
    ...screens('disinfect', 'member.bids.bid.price.disinfect'),
    measurePage: '/modules/disinfect/_/task/areas',
    hasReminder: true,
    warnsToPricePage: true,
  },
};
