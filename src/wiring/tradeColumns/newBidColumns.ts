import type { ByTrade, TradeKey } from './tradeKey';

/** A list of work to tick on the form of a new bid. */
export interface WorkListColumns {
  label: string;
  /** The user's worktypes, those for disinfecting, or a whole table of the trade's database. */
  source: 'worktypes' | 'disinfecting' | { table: string };
  isOptional?: true;
  /** In the request: the number of rows, and the prefixes of a ticked row's numbered fields. */
  countField: string;
  idPrefix: string;
  /** Only in lists whose rows have a frequency. */
  frequencyPrefix?: string;
  /** A create request sends the rows under these names, by position, in place of numbered fields. */
  namedFields?: readonly string[];
  /** A worktype that is offered as an extra of another, and is done as often as that. */
  addOn?: { id: string; parentId: string; name: string };
  /** This worktype needs a ticked sub-row. */
  needsSubRow?: { id: string; message: string };
  /** Markup by worktype id. */
  help?: Readonly<Record<string, string>>;
}

/** What the forms that create, copy and import a trade's bid ask for, and how their requests spell it. */
export interface NewBidColumns {
  /** The database that is asked for the names in use. */
  namesDb: string;
  head: {
    name: string;
    linkType?: string;
    customer: readonly string[];
    building: string;
    buildingType: string;
    owner?: string;
  };
  /** Which of the server's lists has the building types. Window bids have none. */
  buildingTypes?: { commonOf: string } | 'maid' | 'moving';
  asksCommercial?: true;
  /** Elsewhere that choice only narrows the lists. */
  commercialField?: string;
  hasBuildingFrequency?: true;
  hasBedsAndBaths?: true;
  hasLayouts?: true;
  work: readonly WorkListColumns[];
  /** The API copies the bid, not the web site. */
  copiesByApi?: true;
  /** In the order on offer. */
  importsFrom: readonly TradeKey[];
  /** Its name as the source and as the target of an import, where that isn't its key. */
  importName?: string;
}

const worktypes: WorkListColumns = {
  label: 'Work',
  source: 'worktypes',
  countField: 'numWorkTypes',
  idPrefix: 'Worktype_',
};
const withFrequencies: WorkListColumns = { ...worktypes, frequencyPrefix: 'frequency_' };

const usual = (namesDb: string): NewBidColumns => ({
  namesDb,
  head: {
    name: 'Report__reportname',
    linkType: 'Report__linkType',
    customer: ['Report__linkId'],
    building: 'Report__customerBuildingId',
    buildingType: 'Report__buildingType_id',
  },
  buildingTypes: { commonOf: namesDb },
  work: [],
  importsFrom: [],
});

export const newBidColumns: ByTrade<NewBidColumns> = {
  janitorial: {
    ...usual('Janitorial'),
    head: {
      name: 'report__reportname',
      linkType: 'report__linkType',
      customer: ['report__linkId'],
      building: 'report__customerBuildingId',
      buildingType: 'report__buildingtypeid',
      owner: 'report__userAccess_id',
    },
    hasBuildingFrequency: true,
    importsFrom: ['construction', 'tile', 'carpet'],
  },
  maid: {
    ...usual('Maid'),
    buildingTypes: 'maid',
    hasBedsAndBaths: true,
    work: [
      {
        ...worktypes,
        namedFields: [
          'maidService_cb',
          'weekly_cb',
          'biWeekly_cb',
          'monthly_cb',
          'initialCleaning_cb',
          'deepCleaning_cb',
          'annualCleaning_cb',
        ],
        needsSubRow: { id: '40', message: 'Select Frequency (Maid)' },
      },
    ],
    importsFrom: ['construction', 'tile', 'carpet'],
    importName: 'maidService',
  },
  carpet: {
    ...usual('Carpet'),
    asksCommercial: true,
    work: [withFrequencies],
    importsFrom: ['janitorial', 'tile', 'construction', 'maid'],
  },
  tile: {
    ...usual('Tile'),
    asksCommercial: true,
    work: [{ ...withFrequencies, addOn: { id: '40', parentId: '38', name: 'Include Sealing' } }],
    importsFrom: ['janitorial', 'maid', 'construction', 'carpet'],
  },
  construction: {
    ...usual('Construction'),
    asksCommercial: true,
    work: [
      {
        ...worktypes,
        help: {
          2: 'i.e. remove bulk of dust and large debris<br/>left from construction; sweep/mop',
          3: 'i.e. detailed cleaning floors, walls, surfaces,<br/>appliances, fixtures to create finished look',
          4: 'i.e. re-cleaning to again create finished look',
        },
      },
    ],
    importsFrom: ['janitorial', 'maid', 'tile', 'carpet'],
  },
  window: {
    ...usual('Window'),
    buildingTypes: undefined,
    asksCommercial: true,
    commercialField: 'Report__isCommercial',
    work: [
      {
        label: 'Work',
        source: { table: 'CleaningType' },
        countField: 'numCleaningTypes',
        idPrefix: 'Cleaningtype_',
        frequencyPrefix: 'frequency_cleaningtype_',
      },
      {
        label: "Add'l",
        source: { table: 'ServiceType' },
        isOptional: true,
        countField: 'numServiceTypes',
        idPrefix: 'Servicetype_',
        frequencyPrefix: 'frequency_servicetype_',
      },
    ],
  },
  moving: { ...usual('Moving'), buildingTypes: 'moving', hasLayouts: true },
  disinfecting: {
    ...usual('Disinfect'),
    head: {
      name: 'DisinfectBid__bidName',
      customer: ['DisinfectBid__customerId', 'DisinfectBid__linkId'],
      building: 'DisinfectBid__customerBuildingId',
      buildingType: 'DisinfectBid__buildingTypeId',
    },
    buildingTypes: { commonOf: 'Construction' },
    asksCommercial: true,
    work: [{ ...worktypes, source: 'disinfecting', idPrefix: 'DisinfectWorktype_' }],
    copiesByApi: true,
  },
};
