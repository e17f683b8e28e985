/** A text as its author wrote it, with its language and its English copy. */
export type Translatable<Field extends string> = Record<Field, string | null> &
  Partial<Record<`${Field}Lang` | `${Field}En`, string | null>>;

export interface JanitorialTask extends Translatable<'taskdesc'> {
  areastotasklist_id: string;
  /** A mask of days. */
  daysofweek: string | null;
  frequencydesc: string | null;
}

/** A task of any other trade. It has one of the three parents. */
export interface Task extends Translatable<'task_desc'> {
  workticket_layout_id?: string;
  workticket_area_worktype_id?: string;
  workticket_worktype_id?: string;
}

export interface WorktypeRow extends Translatable<'worktype_desc'> {
  id: string;
  workticket_area_id?: string;
}

export type Worktype = WorktypeRow & { tasks: Task[] };

/** An area or a layout as the server sends it; each trade has its own name for the description. */
export type AreaRow = { id: string; notes?: string | null } & Record<string, string | null | undefined>;

/** An area of any trade. It has one of the three lists. */
export interface WorkArea extends Translatable<'areadesc'> {
  id: string;
  notes?: string | null;
  janitorialTasks?: JanitorialTask[];
  tasks?: Task[];
  worktypes?: Worktype[];
}

export function getAreaDescName(module: string): string {
  if (module === 'Janitorial') return 'areadesc';
  return module === 'Moving' ? 'layout_desc' : 'area_desc';
}

export function toWorkArea(row: AreaRow, module: string): WorkArea {
  const field = getAreaDescName(module);
  const { id, notes } = row;
  return {
    id,
    notes,
    areadesc: row[field] ?? null,
    areadescLang: row[`${field}Lang`],
    areadescEn: row[`${field}En`],
  };
}

/** Ascending, whatever the order of the rows: the offline cache finds an answer only by the same body. */
export function idsOf(rows: readonly { id: string }[]): string[] {
  return rows.map(({ id }) => String(id)).sort((a, b) => Number(a) - Number(b));
}
