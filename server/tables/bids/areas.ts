/*
 * Adds areas to bids and removes them again, together with the rows that depend on them. addArea
 * branches by trade: Moving copies a layout, Janitorial brings catalogue tasks and items, and the
 * others take over the worktypes already chosen for the building, which must therefore be added
 * first. All three paths create the area row through append before its parts, since the parts need
 * its id.
 */
import type { Records } from '../../store/records.ts';
import type { Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { areas, specialAreas } from './catalogue/buildings.ts';
import { entry } from './catalogue/entries.ts';
import { layouts, otherRequirementsLayoutId } from './catalogue/layouts.ts';
import { areasOfBid } from './footage.ts';
import { addAreaItem, addAreaTask, catalogueWorkOf } from './janitorialWork.ts';
import { removeWithParts } from './parts.ts';
import { areasOf, layoutTask, stairwell, type AreaTrade } from './partTables.ts';
import { janitorialBid } from './tables.ts';
import { addAreaWorktype, buildingChoices, type Choice } from './worktypes.ts';

/** False for the stairwells, Other Requirements and the Day Porter. */
export function hasRooms(trade: AreaTrade, { catalogueId }: Row): boolean {
  // In a Moving bid catalogueId is the id of a layout, so it is compared with a different list.
  const special = trade === 'Moving' ? [otherRequirementsLayoutId] : Object.values(specialAreas);
  return !special.some((id) => sameId(id, catalogueId));
}

/**
 * Copies an area of the catalogue, or a layout, to the end of a bid: with its standard tasks and items, or with
 * the worktypes of the building. A janitorial area has the bid's frequency unless another is given.
 */
export function addArea(records: Records, trade: AreaTrade, bidId: unknown, choice: Choice): Row {
  if (trade === 'Moving') return addLayout(records, bidId, choice.id);
  if (trade === 'Janitorial') return addJanitorialArea(records, bidId, choice);
  const area = append(records, trade, bidId, entry(areas, choice.id));
  for (const work of buildingChoices(records, trade, bidId)) addAreaWorktype(records, trade, area, work);
  return area;
}

export function removeArea(records: Records, trade: AreaTrade, area: Row) {
  removeWithParts(records, areasOf[trade].areas, area['id']);
  if (trade !== 'Janitorial') return;
  // These two keep their figures on the bid.
  const { bidId, catalogueId } = area;
  // Runs after the removal, so a match is a second area of the same kind, which still needs the
  // figures.
  if (records.first(areasOf[trade].areas, { bidId, catalogueId })) return;
  if (sameId(specialAreas.stairwells, catalogueId)) records.remove(stairwell, { reportid: bidId });
  if (sameId(specialAreas.dayPorter, catalogueId))
    records.save(janitorialBid, bidId, { dayPorterHrs: '0.0' });
}

function addJanitorialArea(records: Records, bidId: unknown, choice: Choice): Row {
  // The bid is read just when the choice brings no frequency.
  const frequencyId = choice.frequencyId ?? records.get(janitorialBid, bidId)!['frequencyid'];
  // The frequency must be on the row before catalogueWorkOf derives the tasks from it.
  const area = append(records, 'Janitorial', bidId, { ...entry(areas, choice.id), frequencyId });
  const { tasks, items } = catalogueWorkOf(area);
  for (const task of tasks) addAreaTask(records, area, task);
  for (const item of items) addAreaItem(records, area, item);
  return area;
}

function addLayout(records: Records, bidId: unknown, layoutId: unknown): Row {
  const layout = entry(layouts, layoutId);
  const area = append(records, 'Moving', bidId, { ...layout, surface: 'hardnonwax' });
  // Tasks that aren't standard are left out of the new layout.
  for (const { id, description } of layout.tasks.filter((task) => task.isStandard)) {
    records.create(layoutTask, { bidAreaId: area['id'], taskId: id, description });
  }
  return area;
}

interface NewArea extends Choice {
  name: string;
  floorType: number;
  surface: string;
}

function append(records: Records, trade: AreaTrade, bidId: unknown, area: NewArea): Row {
  // Positions are stored as text with two decimals. After "8.50" the next is "9.00", and the first
  // area of an empty bid gets "1.00".
  const last = Number(areasOfBid(records, trade, bidId).at(-1)?.['printOrder'] ?? 0);
  return records.create(areasOf[trade].areas, {
    bidId,
    catalogueId: area.id,
    description: area.name,
    originalDescription: area.name,
    floorType: area.floorType,
    surface: area.surface,
    frequencyId: area.frequencyId,
    printOrder: (Math.floor(last) + 1).toFixed(2),
  });
}
