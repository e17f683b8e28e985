import { Injectable } from '@angular/core';
import { ServerActions } from '@/common/Requests/serverActions';
import { moduleLookupConst, tradeNamed } from '@/wiring/tradeTable';
import type { InTable, Numeric } from '../Records/wire';

/** Of a module that is no trade's, the proposal counts as janitorial. */
const tradeOr = (module: string) => tradeNamed(module) ?? moduleLookupConst.janitorial;

/** Renames and reorders the sections of one proposal. `module` is any name of the bid's trade. */
@Injectable({ providedIn: 'root' })
export class ProposalSectionService extends ServerActions {
  /** For a section of the user's own. */
  readonly saveSectionHeading = this.write<InTable>('/{db}/{table}/saveSectionHeading', [
    'user_proposals_id',
    'custom_proposal_sections_id',
  ]);
  readonly saveSectionName = this.write<InTable>('/{db}/{table}/saveSectionName', [
    'user_proposal_id',
    'report_proposal_id',
    'section_id',
  ]);
  readonly saveSectionOrder = this.write<InTable>('/{db}/{table}/saveSectionOrder', ['sections.id']);

  getSectionHeadingDataByModule(
    module: string,
    user_proposals_id: Numeric,
    custom_proposal_sections_id: Numeric,
    name: string,
  ) {
    const { bidDB, proposal } = tradeOr(module);
    const section = { user_proposals_id, custom_proposal_sections_id, section_heading: name };
    return { db: bidDB, table: proposal.headingsTable, ...section };
  }

  getSectionNameDataByModule(module: string, proposal_id: Numeric, section_id: Numeric, name: string) {
    const { bidDB, record, proposal } = tradeOr(module);
    const section = { [proposal.sectionLink]: proposal_id, section_id, section_name: name };
    return { db: bidDB, table: record.sectionsTable, ...section };
  }

  /** `table` is that of the sections, or that of the headings. */
  getSectionOrderDataByModule<Section>(module: string, table: string, sections: readonly Section[]) {
    return { db: tradeOr(module).bidDB, table, sections };
  }
}
