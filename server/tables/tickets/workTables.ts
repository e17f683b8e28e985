import { officeStaff, whoSees, type Rule } from '../../rights/rules.ts';
import { table, type Table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { ticket, ticketTemplate } from './tables.ts';

/** One level of the work lines of a trade. */
export interface WorkLevel {
  table: Table;
  /** The column with its parent's id: a line of the level above, or the ticket or template. */
  parent: string;
  /** The column with its description. */
  text: string;
}

const columnsOf = (parent: string, text: string) => `${parent} ${text} ${text}Lang ${text}En`;

function topLevel(address: string, parent: string, text: string, more: string): WorkLevel {
  const seenBy: Rule = (user, row, records) => {
    const owner = isOn(row['isTemplate']) ? ticketTemplate : ticket;
    if (whoSees(owner, parent)(user, row, records)) return true;
    // A ticket and its lines are deleted side by side, so the ticket may be gone first.
    return officeStaff(user) && !records.countInAccount(owner, { id: row[parent] });
  };
  const columns = `${columnsOf(parent, text)} isTemplate ${more}`;
  return {
    parent,
    text,
    table: table(address, { columns, numbers: 'printorder', seenBy, changedBy: officeStaff }),
  };
}

function below(above: WorkLevel, name: string, parent: string, text: string, more = ''): WorkLevel {
  const options = {
    columns: `${columnsOf(parent, text)} ${more}`,
    numbers: 'printorder',
    seenBy: whoSees(above.table, parent),
    changedBy: officeStaff,
  };
  return { parent, text, table: table(`${above.table.database}/${name}`, options) };
}

const janitorialAreas = topLevel('Janitorial/AreasToTaskList', 'tasklist_id', 'areadesc', 'notes');
export const janitorialWork = [
  janitorialAreas,
  below(janitorialAreas, 'TasksToAreaTaskList', 'areastotasklist_id', 'taskdesc', 'daysofweek frequencydesc'),
];

const layouts = topLevel('Moving/WorkTicket_Layout', 'workticket_id', 'layout_desc', 'notes');
export const movingWork = [
  layouts,
  below(layouts, 'WorkTicket_Layout_Task', 'workticket_layout_id', 'task_desc'),
];

function byArea(trade: string): WorkLevel[] {
  const areas = topLevel(`${trade}/WorkTicket_Area`, 'workticket_id', 'area_desc', 'notes');
  const types = below(
    areas,
    'WorkTicket_Area_Worktype',
    'workticket_area_id',
    'worktype_desc',
    'worktype_id',
  );
  return [
    areas,
    types,
    below(types, 'WorkTicket_Area_Worktype_Task', 'workticket_area_worktype_id', 'task_desc'),
  ];
}

function byWorktype(trade: string): WorkLevel[] {
  const types = topLevel(`${trade}/WorkTicket_Worktype`, 'workticket_id', 'worktype_desc', 'worktype_id');
  return [types, below(types, 'WorkTicket_Worktype_Task', 'workticket_worktype_id', 'task_desc')];
}

const areaTrades = ['Carpet', 'Construction', 'Maid', 'Tile'];
const forEach = (trades: string[], levels: (trade: string) => WorkLevel[]) =>
  Object.fromEntries(trades.map((trade) => [trade, levels(trade)]));

/** Areas, their work types, their tasks. */
export const workByArea = forEach(areaTrades, byArea);
/** Work types and their tasks, for a job without areas. */
export const workByWorktype = forEach([...areaTrades, 'Window'], byWorktype);

/** Every way in which work lines are kept, each from its top level down. */
export const workTrees = [
  janitorialWork,
  movingWork,
  ...Object.values(workByArea),
  ...Object.values(workByWorktype),
];

export const workTables = workTrees.flat().map((level) => level.table);
