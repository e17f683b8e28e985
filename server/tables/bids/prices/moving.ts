/*
 * Reads and saves the price lines of a move's layouts, and answers two lookups about buildings:
 * the surcharge in percent and the name of a type. Reading and saving both describe a line through
 * storeOf, so that they agree on its key, its choices and its measured area.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Row } from '../../../store/table.ts';
import { hasRooms } from '../areas.ts';
import { buildingTypes } from '../catalogue/buildings.ts';
import { entry } from '../catalogue/entries.ts';
import { layouts } from '../catalogue/layouts.ts';
import { buildingSurcharge, buildingTypeOf } from '../catalogue/tables.ts';
import { areasOfBid, roomsOfArea, sqftOf } from '../footage.ts';
import { areasOf } from '../partTables.ts';
import { layoutLine } from '../priceTables.ts';
import { areaRow, bidIdIn } from '../spellings.ts';
import { asTexts, savedLine, saveLine } from './sheetLines.ts';

/**
 * These names also decide what a save keeps: apart from the area, other members of a sent line are
 * dropped.
 */
const choices = { difficulty: '3', expectation: '3', stove: '1', fridge: '1', panes: '0', paneCount: '1' };

/**
 * The area comes from the rooms of this layout alone. When it changes, an area typed earlier no
 * longer holds.
 */
const storeOf = (records: UserRecords, { id }: Row) => ({
  table: layoutLine,
  ofLine: { bidAreaId: id },
  choices,
  measured: String(sqftOf(roomsOfArea(records, 'Moving', id))),
});

export const layoutSheetActions = actionsOf(areasOf.Moving.areas, {
  getLayouts: ({ records, body }) =>
    areasOfBid(records, 'Moving', bidIdIn(body))
      .filter((layout) => hasRooms('Moving', layout))
      .map((layout) => {
        const { bedrooms, bathrooms } = entry(layouts, layout['catalogueId']);
        const line = savedLine(records, storeOf(records, layout));
        return asTexts({ ...areaRow('Moving', layout), bedrooms, bathrooms, ...line });
      }),
  updateLayouts: ({ records, body }) => {
    // A single line may come without a list around it, and a missing member saves nothing.
    for (const line of [body['layouts'] ?? []].flat() as Fields[]) {
      const layout = records.get(areasOf.Moving.areas, line['id']);
      // A line whose layout isn't found is skipped, and the rest are still saved.
      if (layout) saveLine(records, storeOf(records, layout), line);
    }
  },
});

/** In percent, by building type: a house takes longer to get to and through. */
const surcharges: Record<number, number> = { 21: 10, 22: 0, 23: 5 };

export const movingSurchargeActions = actionsOf(buildingSurcharge, {
  // Type 21 gives the text "10.00", and a type that isn't listed gives "0.00".
  getBuildingPercent: ({ body }) => [
    { percent: (surcharges[Number(body['buildingTypeId'])] ?? 0).toFixed(2) },
  ],
});

export const movingBuildingActions = actionsOf(buildingTypeOf.Moving, {
  getBuildingTypeById: ({ body }) => entry(buildingTypes, body['id']).name,
});
