/*
 * Adds up the minutes of a janitorial bid's areas in two ways, by area and by task, and writes
 * them as hours. Both tables start from the same list of times, with the stairs added as a row of
 * their own, so they share one total. That total also gives the hours a visit and a month.
 */
import type { Row } from '../store/table.ts';
import { sameId } from '../store/values.ts';
import { areaTimes, stairMinutes, type TaskTime } from '../tables/bids/cleaningHours.ts';
import { specialAreas } from '../tables/bids/catalogue/buildings.ts';
import { entry } from '../tables/bids/catalogue/entries.ts';
import { buildingFrequencies } from '../tables/bids/catalogue/frequencies.ts';
import { areasOfBid } from '../tables/bids/footage.ts';
import { facts, grid, heading, note, type Block } from './blocks.ts';
import { inHours, inWords } from './numbers.ts';
import type { Subject } from './subject.ts';

const weeksAMonth = 52 / 12;

const columns = (name: string) => [
  { name, width: 75 },
  { name: 'Hours a visit', width: 25, isNumber: true },
];

/** A janitorial bid's hours: by area, by task and in all. */
export function hoursSummaries({ records, bid }: Subject): Record<'areas' | 'tasks' | 'building', Block[]> {
  const areas = areasOfBid(records, 'Janitorial', bid['id']).map((area) => ({
    name: String(area['description']),
    times: [...areaTimes(records, bid, area), ...porterTimes(bid, area)],
  }));
  // Tasks of the same name in several areas become one row, in the order in which they are first
  // met.
  const byTask = new Map<string, number>();
  for (const { name, minutes } of areas.flatMap(({ times }) => times)) {
    byTask.set(name, (byTask.get(name) ?? 0) + minutes);
  }
  const byArea = areas.map(({ name, times }): [string, number] => [
    name,
    times.reduce((sum, { minutes }) => sum + minutes, 0),
  ]);
  // Stairs belong to no area in the list, so they are added to both tables and to the total; with
  // 0 minutes they get no row.
  const stairs: [string, number][] = stairMinutes(records, bid)
    ? [['Stairs', stairMinutes(records, bid)]]
    : [];
  const total = [...byArea, ...stairs].reduce((sum, [, minutes]) => sum + minutes, 0);
  // Rows without minutes are dropped. The total is rounded from the full sum, so it can differ by
  // a hundredth or so from the printed rows added up.
  const table = (name: string, rows: [string, number][]) =>
    grid(
      columns(name),
      rows.filter(([, minutes]) => minutes > 0).map(([what, minutes]) => [what, inHours(minutes / 60)]),
      ['Total', inHours(total / 60)],
    );
  // The month is reckoned from visits a week: 120 minutes on five visits is 2 x 5 x 52 / 12, or
  // 43.33 hours.
  const visits = entry(buildingFrequencies, bid['frequencyid']);
  return {
    areas: [
      heading('Area Hours Summary'),
      note('Work that is due less often counts with its share of each visit.'),
      table('Area', [...byArea, ...stairs]),
    ],
    tasks: [heading('Task Hours Summary'), table('Task', [...byTask, ...stairs])],
    building: [
      heading('Building Hours Summary'),
      facts(
        ['Visits', inWords(visits.name)],
        ['Hours a visit', inHours(total / 60)],
        ['Hours a month', inHours((total / 60) * visits.visitsAWeek * weeksAMonth)],
      ),
    ],
  };
}

/** The Day Porter's hours are the bid's, and may fall on other days than the crew's visits. */
function porterTimes(bid: Row, { catalogueId, frequencyId }: Row): Pick<TaskTime, 'name' | 'minutes'>[] {
  if (!sameId(specialAreas.dayPorter, catalogueId)) return [];
  const [porter, crew] = [frequencyId, bid['frequencyid']].map((id) => entry(buildingFrequencies, id));
  // The porter's week is spread over the crew's visits: 4 hours on two days, with a crew that
  // comes on five, is 4 x 60 x 2 / 5 = 96 minutes a visit.
  const minutes = (Number(bid['dayPorterHrs']) * 60 * porter.visitsAWeek) / crew.visitsAWeek;
  return [{ name: 'Day Porter', minutes }];
}
