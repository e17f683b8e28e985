import type { ByTrade } from './tradeKey';

/** What the Info tab shows of a trade's bid. */
export interface InfoColumns {
  /** The database in this tab's requests, where it isn't spelled like `bidDB`. */
  db?: string;
  nameLabel: 'Bid' | 'Name';
  buildingLabel: 'Building' | 'Resident';
  /** How the building type is found: among the trade's options, by its id, or among the moving types. */
  buildingType?: 'options' | 'byId' | 'moving';
  hasFrequency?: true;
  hasBedsAndBaths?: true;
  /** The list below the facts. */
  list?: 'Work' | 'Layouts';
  showsWorkFrequency?: true;
  /** Worktypes that are only details of another one. */
  unlistedWorktypes?: readonly number[];
}

const plain: InfoColumns = { nameLabel: 'Bid', buildingLabel: 'Building' };
const withWork: InfoColumns = { ...plain, buildingType: 'options', list: 'Work' };

export const infoColumns: ByTrade<InfoColumns> = {
  janitorial: { ...plain, buildingType: 'options', hasFrequency: true },
  maid: {
    ...withWork,
    nameLabel: 'Name',
    buildingLabel: 'Resident',
    hasBedsAndBaths: true,
    unlistedWorktypes: [44, 45, 46, 47],
  },
  carpet: { ...withWork, showsWorkFrequency: true },
  construction: withWork,
  tile: { ...withWork, showsWorkFrequency: true },
  window: plain,
  moving: { ...plain, buildingType: 'moving', list: 'Layouts' },
  disinfecting: { ...withWork, db: 'janitorial', buildingType: 'byId' },
};
