import type { AccessFlag } from '../../rights/accessFlags.ts';

export type TradeName =
  'Janitorial' | 'Maid' | 'Carpet' | 'Window' | 'Tile' | 'Moving' | 'Construction' | 'Disinfect';

/** One of the eight trades, with the names that requests and replies give it. */
export interface Trade {
  /** In a customer's bids tab, and the key of everything that the server keeps by trade. */
  moduleName: TradeName;
  /** In lists and in replies. */
  label: string;
  /** In page addresses and in the members of combined bids. */
  navName: string;
  flag: AccessFlag;
  database: string;
  /** How its bid record spells the columns that all bids have. */
  columns: Record<'name' | 'owner' | 'customer' | 'buildingType' | 'created', string>;
}

const usualColumns = {
  name: 'reportName',
  owner: 'userAccess_id',
  customer: 'linkId',
  buildingType: 'buildingType_id',
  created: 'datecreated',
};

function trade(moduleName: TradeName, navName: string, flag: AccessFlag, own: Partial<Trade> = {}): Trade {
  return {
    moduleName,
    navName,
    flag,
    label: moduleName,
    database: moduleName,
    columns: usualColumns,
    ...own,
  };
}

export const tradeOf: Record<TradeName, Trade> = {
  Janitorial: trade('Janitorial', 'janitorial', 'access_janitorial', {
    columns: { ...usualColumns, name: 'reportname', buildingType: 'buildingtypeid' },
  }),
  Maid: trade('Maid', 'maidService', 'access_maidService'),
  Carpet: trade('Carpet', 'carpet', 'access_carpet'),
  Window: trade('Window', 'window', 'access_window'),
  Tile: trade('Tile', 'tile', 'access_tile'),
  Moving: trade('Moving', 'moving', 'access_moving', { label: 'Move In/Out' }),
  Construction: trade('Construction', 'constructionCleaning', 'access_construction'),
  Disinfect: trade('Disinfect', 'disinfect', 'access_disinfect', {
    label: 'Disinfecting',
    database: 'Janitorial',
    columns: {
      name: 'bidName',
      owner: 'userAccessId',
      customer: 'customerId',
      buildingType: 'buildingTypeId',
      created: 'dateCreated',
    },
  }),
};

export const trades = Object.values(tradeOf);

/** Finds a trade by whichever of its names a request uses. */
export function tradeNamed(name: unknown): Trade | undefined {
  const wanted = String(name).toLowerCase();
  return trades.find(({ label, moduleName, navName }) =>
    [label, moduleName, navName].some((known) => known.toLowerCase() === wanted),
  );
}
