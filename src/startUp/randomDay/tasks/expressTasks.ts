/*
 * Adds one or two rooms to an "Express" area and then has the items of that area counted. The
 * count comes last because it goes by the rooms. Each outcome is put in the journal, where
 * `wrongCounts` later finds the areas to count again.
 */
import { TestBed } from '@angular/core/testing';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { roomTableOf } from '@/domain/Bids/Areas/bidAreas';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { outcomeOf, type Task } from './task';

const place = ['Janitorial_Users_areaRoom', 'description'] as const;

/** Rooms of an area, from which the server then counts its items. */
export async function enterExpress({ phone, journal, desk, pick, text }: Task): Promise<void> {
  const expressArea = pick(desk.express);
  // The whole entry stays the key in `journal.counts`, as the report's id is needed again for a
  // recount.
  const { reportId, ...area } = expressArea;
  // The second pick adds either nothing or one more new text, hence one or two rooms.
  for (const name of [text, ...pick([[], [journal.newText(desk.userAccessId)]])]) {
    const room = { sqft: 900, floortype: 'wood', report_id: reportId, area_id: name, a2b_id: area.id };
    const add = { ...roomTableOf(moduleLookupConst.janitorial), ...room };
    const outcome = outcomeOf(await phone.until(TestBed.inject(AreaService).addRoomToArea(add)));
    journal.wrote(name, place, outcome);
    // It may wait without a count behind it.
    if (outcome === 'killed') return void journal.counts.set(expressArea, outcome);
  }
  const count = TestBed.inject(AreaTaskService).calculateItemCounts({ reportId, areas: [area] });
  const outcome = outcomeOf(await phone.until(count));
  journal.story.push(`  items of area ${area.id} counted: ${outcome}`);
  journal.counts.set(expressArea, outcome);
}
