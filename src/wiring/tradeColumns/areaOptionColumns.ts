import type { BodyMap } from './measureColumns';
import type { ByTrade } from './tradeKey';

type AddBody = BodyMap<'bidId' | 'catalogueId' | 'buildingTypeId' | 'frequencyId' | 'userAccessId'>;

/** What differs between the trades on the options' list of areas, and in its add dialog. */
export interface AreaOptionColumns {
  /** Where the catalogue is read, if not in `bidDB`. */
  catalogueDB?: string;
  /** Empty for layouts, which have an action of their own. */
  addBody: AddBody;
  /** The catalogue's id of Other Requirements in a residential building, where it has one of its own. */
  residentialOtherRequirements?: string;
  /** The name of the bid's id in the request that saves the order, where it is sent. */
  orderBidField?: 'report_id';
  /** A row with one of these names has no drag handle. */
  fixedNames: readonly string[];
  deleteFailedText: string;
}

const withoutWorktypes = (addBody: AddBody): AreaOptionColumns => ({
  addBody,
  fixedNames: [],
  deleteFailedText: 'failed',
});

const withWorktypes = (addBody: AddBody): AreaOptionColumns => ({
  addBody: { areaId: 'catalogueId', ...addBody },
  residentialOtherRequirements: '141',
  orderBidField: 'report_id',
  fixedNames: ['Day Porter', 'Other Requirements'],
  deleteFailedText: 'Failed to Delete Area',
});

const report = { report_id: 'bidId', buildingType_id: 'buildingTypeId' } as const;
const common = withWorktypes({ ...report, userAccess_id: 'userAccessId' });

export const areaOptionColumns: ByTrade<AreaOptionColumns | undefined> = {
  janitorial: withoutWorktypes({
    reportId: 'bidId',
    areaId: 'catalogueId',
    buildingTypeId: 'buildingTypeId',
    frequencyId: 'frequencyId',
  }),
  maid: common,
  carpet: common,
  tile: common,
  construction: withWorktypes({ ...report, userAccessId: 'userAccessId' }),
  window: undefined,
  moving: withoutWorktypes({}),
  disinfecting: {
    ...withWorktypes({ bidId: 'bidId', buildingTypeId: 'buildingTypeId', userAccessId: 'userAccessId' }),
    catalogueDB: 'Construction',
  },
};
