import type { Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { entry } from './catalogue/entries.ts';
import { taskFrequencies } from './catalogue/frequencies.ts';
import { tasks, type Task } from './catalogue/janitorial.ts';
import { areasOfBid, flightsOf, roomsOfArea, sqftOf, type Reader } from './footage.ts';
import { areaItem, areaTask, bidTask, itemTask } from './partTables.ts';

const minutesPerFlight = 4;

export interface TaskTime {
  /** As the bid words it. */
  name: string;
  /** On an average cleaning day. */
  minutes: number;
  /** Of a task that a user wrote. */
  isCustom: boolean;
}

/** The hours that a crew needs on an average cleaning day, for the catalogue's tasks and for those of users. */
export function cleaningHours(records: Reader, bid: Row): { standard: number; custom: number } {
  const minutes = { standard: stairMinutes(records, bid), custom: 0 };
  for (const area of areasOfBid(records, 'Janitorial', bid['id'])) {
    for (const task of areaTimes(records, bid, area)) {
      minutes[task.isCustom ? 'custom' : 'standard'] += task.minutes;
    }
  }
  return { standard: minutes.standard / 60, custom: minutes.custom / 60 };
}

export const stairMinutes = (records: Reader, bid: Row) => flightsOf(records, bid['id']) * minutesPerFlight;

/** How long each task of an area takes. */
export function areaTimes(records: Reader, bid: Row, area: Row): TaskTime[] {
  const rooms = roomsOfArea(records, 'Janitorial', area['id']);
  const ofArea = records.find(areaTask, { bidAreaId: area['id'] }).map((link): TaskTime => {
    const { taskid, taskdesc, minutes: ownMinutes } = records.get(bidTask, link['usertaskid'])!;
    const isCustom = sameId(taskid, 0);
    const minutes = isCustom ? Number(ownMinutes) : floorMinutes(entry(tasks, taskid), rooms);
    const name = String(link['taskdesc'] ?? taskdesc);
    return { name, isCustom, minutes: minutes * shareOfVisits(link, bid) };
  });
  const ofItems = records.find(areaItem, { bidAreaId: area['id'] }).flatMap((item) => {
    const count = Number(item['userqty'] ?? (rooms.length ? item['defaultqty'] : 0));
    return records.find(itemTask, { areaItemId: item['id'] }).map((task): TaskTime => {
      const minutes = entry(tasks, task['taskid']).minutes * count * shareOfVisits(task, bid);
      return { name: String(task['taskdesc']), isCustom: false, minutes };
    });
  });
  return [...ofArea, ...ofItems];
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
