import { extendedDataOf, type Ticket } from './ticket';

export type WorkTable = 'AreasToTaskList' | 'WorkTicket_Area' | 'WorkTicket_Worktype' | 'WorkTicket_Layout';

/** Where the work lines of a ticket or a template are kept. */
export interface WorkModel {
  /** The trade's database. */
  module: string | null;
  model?: WorkTable;
}

const tradesWithOptionalAreas = ['Carpet', 'Construction', 'Maid', 'Tile'];

/** Records say "Move In/Out"; the trade's database and its ticket sheet are called "Moving". */
export function moduleOf({ moduleName }: Pick<Ticket, 'moduleName'>): string | null {
  return moduleName === 'Move In/Out' ? 'Moving' : (moduleName ?? null);
}

export function workModelOf(record: Pick<Ticket, 'moduleName' | 'extendedData'>): WorkModel {
  const module = moduleOf(record);
  if (module === 'Janitorial') return { module, model: 'AreasToTaskList' };
  if (module === 'Moving') return { module, model: 'WorkTicket_Layout' };
  if (module === 'Window') return { module, model: 'WorkTicket_Worktype' };
  if (!module || !tradesWithOptionalAreas.includes(module)) return { module };
  return { module, model: extendedDataOf(record).displayAreas ? 'WorkTicket_Area' : 'WorkTicket_Worktype' };
}
