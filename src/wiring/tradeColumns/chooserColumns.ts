import type { StateName } from '../stateName';
import type { ByTrade } from './tradeKey';

/** The Express/Manual chooser, and the two screens that it leads to. */
export interface ChooserColumns {
  title: string;
  /** Its help speaks of a building's total, which layouts and panes don't have. */
  hasHelp: boolean;
  expressState: StateName;
  formState: StateName;
}

const common: ChooserColumns = {
  title: 'Enter Measurements',
  hasHelp: true,
  expressState: 'member.bids.bid.express',
  formState: 'member.bids.bid.areasForm',
};

export const chooserColumns: ByTrade<ChooserColumns> = {
  janitorial: common,
  maid: common,
  carpet: common,
  construction: common,
  tile: common,
  window: {
    title: 'Enter Pane Counts',
    hasHelp: false,
    expressState: 'member.bids.bid.expressPanes',
    formState: 'member.bids.bid.panesForm',
  },
  moving: { ...common, hasHelp: false },
  disinfecting: common,
};
