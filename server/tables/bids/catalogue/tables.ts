/*
 * Turns the catalogue's arrays into tables that the API answers at addresses such as
 * "Maid/Worktype". They all go through `list`, which fixes the rows and lets everyone read and
 * nobody change them. `byDatabase` repeats a declaration for several trades, and `tablesByTrade`
 * gathers the results in one flat array. The mapping in between gives fields the column names of
 * the answer.
 */
import { everyone, nobody } from '../../../rights/rules.ts';
import { table, type Fields, type Table } from '../../../store/table.ts';
import { buildingTypes } from './buildings.ts';
import { buildingFrequencies, taskFrequencies, workFrequencies } from './frequencies.ts';
import { cleaningTypes, serviceTypes, worktypesOf } from './worktypes.ts';

/** A list of the catalogue as the API answers it, the same for every account. */
function list(address: string, rows: Fields[], key?: string): Table {
  // The first row alone decides the columns, so a field that some rows lack must still be present
  // there, if only as `undefined`. `printorder` counts from 1 in the order of the array, which
  // makes that order part of the answer.
  return table(address, {
    key,
    columns: Object.keys(rows[0] ?? {})
      .filter((column) => column !== 'id')
      .join(' '),
    numbers: 'printorder',
    fixedRows: rows.map((row, at) => ({ ...row, printorder: at + 1 })),
    shared: true,
    seenBy: everyone,
    changedBy: nobody,
  });
}

/** An address that has actions but no rows of its own. */
export const actionAddress = (address: string) => list(address, []);

/**
 * `Object.fromEntries` forgets which keys it was given; the cast brings them back, so that asking
 * for a trade without such a table fails to compile.
 */
function byDatabase<Name extends string>(names: Name[], declare: (database: Name) => Table) {
  return Object.fromEntries(names.map((name) => [name, declare(name)])) as Record<Name, Table>;
}

/**
 * Every other week, for example, is answered as id 8 with a `bfrequency` of 0.5.
 */
export const buildingFrequency = list(
  'Janitorial/BuildingFrequency',
  buildingFrequencies.map(({ id, name, visitsAWeek }) => ({
    id,
    bfrequencydesc: name,
    bfrequency: visitsAWeek,
  })),
  'bfrequencyid',
);

/**
 * Here `printorder` and id part ways: One-Time has id 12 but comes 11th, and Quarterly has id 11
 * but comes 12th.
 */
export const taskFrequency = list(
  'Janitorial/Frequency',
  taskFrequencies.map(({ id, name, visitsAWeek }) => ({ id, frequencydesc: name, frequency: visitsAWeek })),
  'frequencyid',
);

export const frequencyOf = byDatabase(['Carpet', 'Tile', 'Window'], (database) =>
  list(`${database}/Frequency`, workFrequencies),
);

/** Disinfecting bids name these, though they are chosen from the construction list. */
export const janitorialBuildingType = list(
  'Janitorial/BuildingType',
  buildingTypes.map(({ id, name, isResidential }) => ({
    id,
    buildingtypedesc: name,
    residential: isResidential,
  })),
  'buildingtypeid',
);

/**
 * `residential` and `maidService` carry the same flag under two names.
 */
export const buildingTypeOf = byDatabase(['Maid', 'Carpet', 'Tile', 'Construction', 'Moving'], (database) =>
  list(
    `${database}/BuildingType`,
    buildingTypes.map(({ id, name, isResidential }) => ({
      id,
      description: name,
      residential: isResidential,
      maidService: isResidential,
    })),
  ),
);

/**
 * `parent_id` is set on each row, even where it is `undefined`, so the first row declares the
 * column. Weekly maid service gets `parent_id` 40 and `indexNum` 2.
 */
export const worktypeOf = byDatabase(['Maid', 'Carpet', 'Tile', 'Construction', 'Disinfect'], (trade) =>
  list(
    trade === 'Disinfect' ? 'Janitorial/DisinfectWorktype' : `${trade}/Worktype`,
    worktypesOf[trade].map(({ id, name, parentId }, at) => ({
      id,
      description: name,
      parent_id: parentId,
      indexNum: at + 1,
    })),
  ),
);

export const cleaningType = list('Window/CleaningType', cleaningTypes);
/**
 * Its rows also show `worktypeId`, the window worktype that each service brings.
 */
export const serviceType = list('Window/ServiceType', serviceTypes);

/** Percentage points on the price generator's suggestions, for accounts that have them switched on. */
export const janitorialAdjustments = list('Janitorial/JanitorialAdjustments', [
  { id: 1, isOneTime: false, overhead: '2.0', profit: '1.0' },
  { id: 2, isOneTime: true, overhead: '0.0', profit: '5.0' },
]);

export const areaBuild = actionAddress('Janitorial/AreaBuild');
export const buildingLayout = actionAddress('Moving/Building_Layout');
export const buildingSurcharge = actionAddress('Moving/BuildingType_Data');
export const disinfectWorktypeCustom = actionAddress('Janitorial/DisinfectWorktypeCustom');

export const buildingAreaOf = byDatabase(['Maid', 'Carpet', 'Tile', 'Construction'], (database) =>
  actionAddress(`${database}/Building_Area`),
);

/** Where the page breaks of printed proposals are kept. */
export const proposalPrintOf = byDatabase(
  ['Janitorial', 'Maid', 'Carpet', 'Tile', 'Construction', 'Moving', 'Window'],
  (database) => actionAddress(`${database}/ProposalPrint`),
);

/** Where most trades are asked for their measurement summary. */
export const summaryOf = byDatabase(['Maid', 'Carpet', 'Tile', 'Construction', 'Moving'], (trade) =>
  actionAddress(`${trade}/ReferencePrint`),
);

/**
 * A new family made with `byDatabase` has to be added here to be in this array. Single tables,
 * such as `cleaningType`, are not part of it.
 */
export const tablesByTrade = [
  frequencyOf,
  buildingTypeOf,
  worktypeOf,
  buildingAreaOf,
  proposalPrintOf,
  summaryOf,
].flatMap((tables) => Object.values(tables));
