/*
 * Builds the actions that rename and reorder the sections of proposals, two sets for each trade:
 * one for its sections and one for its attached sections. The sets differ in table and column
 * names, while `rename` and `reorder` do the work for both through the caller's records.
 */
import { actionsOf } from '../../../api/actions.ts';
import { Refusal } from '../../../refusal.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Table } from '../../../store/table.ts';
import { attachedSectionsOf, proposalColumnOf, sectionsOf } from '../proposalTables.ts';
import { trades } from '../trades.ts';

export const sectionActions = trades.flatMap(({ moduleName }) => {
  const [sections, attached] = [sectionsOf[moduleName], attachedSectionsOf[moduleName]];
  const proposal = proposalColumnOf(moduleName);
  return [
    actionsOf(sections, {
      saveSectionName: ({ records, body }) => {
        // The column that links a section to its proposal depends on the trade, and the request
        // uses that same name.
        const where = { [proposal]: body[proposal], section_id: body['section_id'] };
        rename(records, sections, where, { section_name: body['section_name'] });
      },
      saveSectionOrder: ({ records, body }) => reorder(records, sections, 'section_order', body),
    }),
    actionsOf(attached, {
      saveSectionHeading: ({ records, body }) => {
        const { user_proposals_id, custom_proposal_sections_id, section_heading } = body;
        const where = { user_proposals_id, custom_proposal_sections_id };
        // The request's `section_heading` is stored as `custom_section_heading`.
        rename(records, attached, where, { custom_section_heading: section_heading });
      },
      saveSectionOrder: ({ records, body }) => reorder(records, attached, 'printorder', body),
    }),
  ];
});

function rename(records: UserRecords, table: Table, where: Fields, name: Fields) {
  // Only the first match is renamed, by its own id.
  const row = records.first(table, where);
  if (!row) throw new Refusal(404, 'There is no such section');
  records.save(table, row['id'], name);
}

/** The app sends its whole list; a section that has gone meanwhile stays so. */
function reorder(records: UserRecords, table: Table, column: string, { sections }: Fields) {
  // A body without a list changes nothing. With 'printorder' as the column, an item { id: '7',
  // printorder: '2' } stores '2' on row 7.
  for (const { id, [column]: place } of Array.isArray(sections) ? (sections as Fields[]) : []) {
    if (records.get(table, id)) records.save(table, id, { [column]: place });
  }
}
