/*
 * Copies and removes all work lines of a ticket by walking each tree of levels from the top down.
 * Lines of tickets and templates lie in the same tables, so the top level is always picked by
 * parent id and isTemplate together.
 */
import type { Records } from '../../store/records.ts';
import type { Fields } from '../../store/table.ts';
import { workTrees, type WorkLevel } from './workTables.ts';

/** Gives a ticket its own copy of its template's work lines, whichever trade they are of. */
export function copyTemplateLines(records: Records, templateId: unknown, ticketId: unknown): void {
  for (const levels of workTrees) {
    const { parent } = levels[0];
    copyLines(
      records,
      levels,
      { [parent]: templateId, isTemplate: '1' },
      { [parent]: ticketId, isTemplate: '0' },
    );
  }
}

export function removeTicketLines(records: Records, ticketId: unknown): void {
  for (const levels of workTrees)
    removeLines(records, levels, { [levels[0].parent]: ticketId, isTemplate: '0' });
}

function copyLines(records: Records, [{ table }, ...lower]: WorkLevel[], from: Fields, to: Fields): void {
  const parent = lower.at(0)?.parent;
  for (const line of records.find(table, from)) {
    // The fields of the new owner are spread last, to replace the parent id and isTemplate taken
    // from the source line.
    const copy = records.create(table, { ...line, ...to });
    if (parent) copyLines(records, lower, { [parent]: line['id'] }, { [parent]: copy['id'] });
  }
}

function removeLines(records: Records, [{ table }, ...lower]: WorkLevel[], where: Fields): void {
  const parent = lower.at(0)?.parent;
  // Goes down before removing this level, because the ids of these lines are the only way to find
  // those below.
  if (parent) for (const { id } of records.find(table, where)) removeLines(records, lower, { [parent]: id });
  records.remove(table, where);
}
