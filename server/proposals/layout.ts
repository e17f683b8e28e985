/*
 * Finds the layout of a bid's proposal and its sections in their order, and creates them if the
 * bid has none yet. Reading a layout can therefore write to the store. The tables depend on the
 * trade, and so does the column that ties a section to its layout.
 */
import type { UserRecords } from '../rights/userRecords.ts';
import type { Row } from '../store/table.ts';
import { sameId } from '../store/values.ts';
import {
  attachedSectionsOf,
  layoutOf,
  ownSection,
  proposalColumnOf,
  sectionsOf,
} from '../tables/bids/proposalTables.ts';
import type { Trade } from '../tables/bids/trades.ts';
import { chapters } from './chapters.ts';

/** A proposal's sections as the user has named and ordered them. */
export interface Layout {
  record: Row;
  sections: Row[];
  attached: Row[];
}

/** The layout is made when it is first asked for: all chapters, then every section that the bid's owner has. */
export function proposalLayout(records: UserRecords, trade: Trade, bid: Row): Layout {
  const { moduleName, columns } = trade;
  const [layouts, sections, attached] = [
    layoutOf[moduleName],
    sectionsOf[moduleName],
    attachedSectionsOf[moduleName],
  ];
  const column = proposalColumnOf(moduleName);
  // The new rows must exist before the two searches below, which then find them like those of an
  // older layout. As begin uses column, that has to be set by now.
  const record = records.first(layouts, { bidId: bid['id'] }) ?? begin();
  return {
    record,
    sections: records.find(sections, { [column]: record['id'] }, { sort: 'section_order' }),
    attached: records.find(attached, { user_proposals_id: record['id'] }, { sort: 'printorder' }),
  };

  function begin(): Row {
    const layout = records.create(layouts, { bidId: bid['id'], cb_pagenumbers: 'Y' });
    chapters.forEach(({ id, name }, at) =>
      records.create(sections, {
        [column]: layout['id'],
        section_id: id,
        section_name: name,
        section_order: at + 1,
      }),
    );
    // This runs just once for a layout, so a section that the owner adds later isn't attached
    // here.
    records.find(ownSection, { userAccess_id: bid[columns.owner] }).forEach(({ id }, at) =>
      records.create(attached, {
        user_proposals_id: layout['id'],
        custom_proposal_sections_id: id,
        printorder: at + 1,
      }),
    );
    return layout;
  }
}

/**
 * The ! holds as long as section_id is the id of a chapter; for another id the result is
 * undefined.
 */
export const chapterOf = ({ section_id }: Row) => chapters.find(({ id }) => sameId(String(id), section_id))!;
