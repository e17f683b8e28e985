import type { Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { entry } from './catalogue/entries.ts';
import { taskFrequencies } from './catalogue/frequencies.ts';
import { tasks, type Task } from './catalogue/janitorial.ts';
import { areasOfBid, flightsOf, roomsOfArea, sqftOf, type Reader } from './footage.ts';
import { areaItem, areaTask, bidTask, itemTask } from './partTables.ts';

const minutesPerFlight = 4;

/** The hours that a crew needs on an average cleaning day, for the catalogue's tasks and for those of users. */
export function cleaningHours(records: Reader, bid: Row): { standard: number; custom: number } {
  const minutes = { standard: flightsOf(records, bid['id']) * minutesPerFlight, custom: 0 };
  for (const area of areasOfBid(records, 'Janitorial', bid['id'])) {
    const rooms = roomsOfArea(records, 'Janitorial', area['id']);
    for (const link of records.find(areaTask, { bidAreaId: area['id'] })) {
      const { taskid, minutes: ownMinutes } = records.get(bidTask, link['usertaskid'])!;
      const share = shareOfVisits(link, bid);
      if (sameId(taskid, 0)) minutes.custom += Number(ownMinutes) * share;
      else minutes.standard += floorMinutes(entry(tasks, taskid), rooms) * share;
    }
    for (const item of records.find(areaItem, { bidAreaId: area['id'] })) {
      const count = Number(item['userqty'] ?? (rooms.length ? item['defaultqty'] : 0));
      for (const task of records.find(itemTask, { areaItemId: item['id'] })) {
        minutes.standard += entry(tasks, task['taskid']).minutes * count * shareOfVisits(task, bid);
      }
    }
  }
  return { standard: minutes.standard / 60, custom: minutes.custom / 60 };
}

function floorMinutes({ minutes, floor }: Task, rooms: Row[]): number {
  const onFloor = rooms.filter(({ surface }) => !floor || (surface === 'carpet') === (floor === 'carpet'));
  return (minutes * sqftOf(onFloor)) / 1000;
}

/** A weekly task takes a fifth of its time on each of five visits. */
function shareOfVisits({ frequencyid, userfrequencyid }: Row, bid: Row): number {
  const due = entry(taskFrequencies, Number(userfrequencyid) || frequencyid).visitsAWeek;
  return Math.min(1, due / entry(taskFrequencies, bid['frequencyid']).visitsAWeek);
}
