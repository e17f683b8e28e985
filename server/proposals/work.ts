/*
 * Describes the work of a bid as blocks, in areas that hold parts. `workSpecifications` picks a
 * reader by trade, and each reader turns its own tables into the same shape. The lists of blocks
 * are still added to in place afterwards: some readers put a heading before a first part, and the
 * title then goes before that, so the order of these steps decides the order on paper. Page breaks
 * are only noted here, on the area or the part, and applied when the sheets are made.
 */
import type { Row, Table } from '../store/table.ts';
import { sameId } from '../store/values.ts';
import { hasRooms } from '../tables/bids/areas.ts';
import { specialAreas } from '../tables/bids/catalogue/buildings.ts';
import { taskFrequencies, workFrequencies } from '../tables/bids/catalogue/frequencies.ts';
import { cleaningTypes, serviceTypes } from '../tables/bids/catalogue/worktypes.ts';
import { areasOfBid, roomsOfArea } from '../tables/bids/footage.ts';
import { floorTest } from '../tables/bids/janitorialWork.ts';
import {
  areaItem,
  areaTask,
  bidTask,
  itemTask,
  layoutTask,
  stairwell,
  windowCleaning,
  windowService,
  windowTask,
  windowWorktype,
  workOf,
  type WorkTrade,
} from '../tables/bids/partTables.ts';
import { facts, grid, heading, list, note, subheading, text, type Block } from './blocks.ts';
import { counted, inWords } from './numbers.ts';
import type { Subject } from './subject.ts';

/** One worktype of an area, or all that is done there in the trades without worktypes. */
export interface WorkPart {
  id: string;
  name: string;
  hasPageBreak: boolean;
  blocks: Block[];
}

/** An area, a layout or the whole building, with the work that is done there. */
export interface WorkArea {
  id: string;
  name: string;
  hasPageBreak: boolean;
  parts: WorkPart[];
}

/** What the crew will do, area by area. Trades with worktypes can show them for the whole building instead. */
export function workSpecifications(subject: Subject, isByArea: boolean): WorkArea[] {
  const areas = workAreas(subject, isByArea);
  const name = subject.trade.moduleName === 'Janitorial' ? 'Job Specifications' : 'Work Specifications';
  // Areas without parts are passed over in the search for the first one; when there is no part at
  // all, no title is added.
  areas.flatMap(({ parts }) => parts)[0]?.blocks.unshift(heading(name), note('What we will do, and where.'));
  return areas;
}

/**
 * Only the trades that reach the last line heed `isByArea`; the first three have one fixed shape.
 */
function workAreas(subject: Subject, isByArea: boolean): WorkArea[] {
  const { moduleName } = subject.trade;
  if (moduleName === 'Janitorial') return janitorialWork(subject);
  if (moduleName === 'Moving') return movingWork(subject);
  if (moduleName === 'Window') return windowWork(subject);
  return isByArea ? workByArea(subject, moduleName) : workOfBuilding(subject, moduleName);
}

/**
 * An unknown id gives an empty name, on which `workBlocks` leaves the frequency out.
 */
const nameIn = (frequencies: { id: number; name: string }[], id: unknown) =>
  frequencies.find((each) => sameId(String(each.id), id))?.name ?? '';

const breaks = (row: Row) => ({ hasPageBreak: Number(row['pageBreak']) === 1 });

function janitorialWork({ records, bid }: Subject): WorkArea[] {
  return areasOfBid(records, 'Janitorial', bid['id']).map((area) => {
    const name = String(area['description']);
    // `userfrequencyid` counts unless it is missing or 0, when `frequencyid` takes over; a plain
    // `??` would let the 0 through.
    const often = ({ userfrequencyid, frequencyid }: Row) =>
      inWords(nameIn(taskFrequencies, Number(userfrequencyid) ? userfrequencyid : frequencyid));
    const suits = floorTest(records, area);
    const tasks = records.find(areaTask, { bidAreaId: area['id'] }).flatMap((link) => {
      // Each link must lead to an existing task of the bid, as `taskid` is read from it at once.
      const { taskid, taskdesc } = records.get(bidTask, link['usertaskid'])!;
      return suits(taskid) ? [[String(link['taskdesc'] ?? taskdesc), often(link)]] : [];
    });
    // The tasks of the area's items follow the area's own, item by item, and aren't put to the
    // floor test.
    const items = records
      .find(areaItem, { bidAreaId: area['id'] })
      .flatMap(({ id }) =>
        records.find(itemTask, { areaItemId: id }).map((task) => [String(task['taskdesc']), often(task)]),
      );
    const rows = [...tasks, ...items];
    const blocks = [
      heading(name),
      ...janitorialExtras(area),
      ...(rows.length ? [grid(taskColumns, rows)] : [text('As agreed on site.')]),
    ];
    return whole(area, name, blocks);
  });

  function janitorialExtras({ catalogueId }: Row): Block[] {
    // The day porter's hours are kept on the bid, not on the area; 0 or what isn't a number
    // becomes an empty text.
    if (sameId(String(specialAreas.dayPorter), catalogueId)) {
      return [facts(['Hours a day', Number(bid['dayPorterHrs']) || ''])];
    }
    if (!sameId(String(specialAreas.stairwells), catalogueId)) return [];
    return records
      .find(stairwell, { reportid: bid['id'] })
      .map(({ description, qty, sqft }) =>
        text(
          `${description}: ${counted(Number(qty), 'stairwell')} of ${counted(Number(sqft), 'story', 'stories')}`,
        ),
      );
  }
}

const taskColumns = [
  { name: 'Task', width: 70 },
  { name: 'How often', width: 30 },
];

/**
 * For areas with a single part. The break is noted on the area alone, since `sheetsOf` applies an
 * area's break to its first part.
 */
const whole = (area: Row, name: string, blocks: Block[]): WorkArea => ({
  id: String(area['id']),
  name,
  ...breaks(area),
  parts: [{ id: String(area['id']), name, hasPageBreak: false, blocks }],
});

function movingWork({ records, bid }: Subject): WorkArea[] {
  return areasOfBid(records, 'Moving', bid['id']).map((layout) => {
    const name = String(layout['description']);
    const tasks = records.find(layoutTask, { bidAreaId: layout['id'] });
    return whole(layout, name, [heading(name), list(...tasks.map((task) => String(task['description'])))]);
  });
}

/**
 * One area stands for the whole building, with a fixed id as no row is behind it. Its parts are
 * the worktypes, each with its own break.
 */
function workOfBuilding(subject: Subject, trade: WorkTrade): WorkArea[] {
  const { worktypes, tasks } = workOf[trade].building;
  const rows = subject.records.find(worktypes, { bidId: subject.bid['id'] });
  const parts = rows.map((row) => worktype(subject, trade, tasks, row));
  return [{ id: '0', name: 'Total Building', hasPageBreak: false, parts }];
}

function workByArea(subject: Subject, trade: WorkTrade): WorkArea[] {
  const { worktypes, tasks } = workOf[trade].area;
  return areasOfBid(subject.records, trade, subject.bid['id']).map((area) => {
    const name = String(area['description']);
    const rows = subject.records.find(worktypes, { bidAreaId: area['id'] });
    const parts = rows.map((row) => worktype(subject, trade, tasks, row));
    // The first worktype brings the name of its area.
    parts[0]?.blocks.unshift(heading(name));
    return { id: String(area['id']), name, ...breaks(area), parts };
  });
}

function worktype({ records }: Subject, trade: WorkTrade, tasks: Table, row: Row): WorkPart {
  // The name comes from the bid's shared worktype, which must exist, while a frequency set on the
  // row itself goes before the shared one.
  const { description, frequencyId } = records.get(workOf[trade].bidWorktypes, row['bidWorktypeId'])!;
  const name = String(description);
  return {
    id: String(row['id']),
    name,
    ...breaks(row),
    blocks: workBlocks(name, nameIn(workFrequencies, row['frequencyId'] ?? frequencyId), wordings()),
  };

  function wordings() {
    return records.find(tasks, { workId: row['id'] }).map(wordingOf);
  }
}

/** The bid's own wording of a task, or the catalogue's. */
const wordingOf = (task: Row) => String(task['reportDescription'] ?? task['description']);

/**
 * The name 'Floors' with the frequency 'Weekly' becomes 'Floors, weekly'. Without tasks, a line of
 * text takes the place of the list.
 */
const workBlocks = (name: string, often: string, tasks: string[]) => [
  subheading(often ? `${name}, ${often.toLowerCase()}` : name),
  tasks.length ? list(...tasks) : text('As agreed on site.'),
];

function windowWork({ records, bid }: Subject): WorkArea[] {
  const report_id = bid['id'];
  const cleaning = records
    .find(windowCleaning, { report_id })
    .map((row) => [
      nameIn(cleaningTypes, row['cleaningtype_id']),
      nameIn(workFrequencies, row['frequency_id']),
    ]);
  const services = records
    .find(windowService, { report_id })
    .map((row) => [
      nameIn(serviceTypes, row['servicetype_id']),
      nameIn(workFrequencies, row['frequency_id']),
    ]);
  const parts = records.find(windowWorktype, { bidId: report_id }).map((row): WorkPart => {
    const name = String(row['description']);
    const tasks = records.find(windowTask, { workId: row['id'] }).map(wordingOf);
    // The empty frequency keeps the subheading to the bare name; windows show their frequencies by
    // service, in the grid of visits.
    return { id: String(row['id']), name, ...breaks(row), blocks: workBlocks(name, '', tasks) };
  });
  const visits = [...cleaning, ...services];
  // The heading has to go in first: the grid is then placed at index 1, right beneath it and above
  // the worktype's own subheading.
  parts[0]?.blocks.unshift(heading('Windows'));
  if (visits.length)
    parts[0]?.blocks.splice(1, 0, grid([{ ...taskColumns[0], name: 'Service' }, taskColumns[1]], visits));
  return [{ id: '0', name: 'Windows', hasPageBreak: false, parts }];
}

/** The names of the areas that have rooms, for the summary of what is cleaned. */
export function measuredAreas({ records, bid, trade: { moduleName } }: Subject): string[] {
  // Window bids give no areas. For the others an area must both be of a kind that has rooms and
  // have at least one.
  if (moduleName === 'Window') return [];
  return areasOfBid(records, moduleName, bid['id'])
    .filter((area) => hasRooms(moduleName, area) && roomsOfArea(records, moduleName, area['id']).length > 0)
    .map((area) => String(area['description']));
}
