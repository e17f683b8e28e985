import { TestBed } from '@angular/core/testing';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { roomTableOf } from '@/domain/Bids/Areas/bidAreas';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { isSure } from '../journal';
import { outcomeOf, type Task } from './task';

const place = ['Janitorial_Users_areaRoom', 'description'] as const;

/** Rooms of an area, from which the server then counts its items. */
export async function enterExpress({ phone, journal, desk, pick, text }: Task): Promise<void> {
  const { reportId, ...area } = desk.express;
  const note = (how: 'sure' | 'unsure' | 'never sure') => {
    if (journal.counts.get(desk.express) !== 'never sure') journal.counts.set(desk.express, how);
  };
  for (const name of [text, ...pick([[], [journal.newText(desk.userAccessId)]])]) {
    const room = { sqft: 900, floortype: 'wood', report_id: reportId, area_id: name, a2b_id: area.id };
    const add = { ...roomTableOf(moduleLookupConst.janitorial), ...room };
    const outcome = outcomeOf(await phone.until(TestBed.inject(AreaService).addRoomToArea(add)));
    journal.wrote(name, place, outcome);
    // It may wait without a sum behind it.
    if (outcome === 'killed') return note('never sure');
  }
  const sum = TestBed.inject(AreaTaskService).calculateItemCounts({ reportId, areas: [area] });
  const outcome = outcomeOf(await phone.until(sum));
  journal.story.push(`  items of area ${area.id} counted: ${outcome}`);
  note(isSure(outcome) ? 'sure' : outcome === 'killed' ? 'never sure' : 'unsure');
}
