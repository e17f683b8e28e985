import type { Numeric } from '@/domain/Bids/Records/wire';

/** A chapter of the proposal. Whole entries go back to the server with a new order, unknown fields included. */
export interface ProposalSectionEntry {
  type: 'section';
  id: number;
  section_id: number;
  section_order: number;
  section_name: string;
  /** Janitorial proposals have the first of these two, the others the second. */
  user_proposal_id?: number;
  report_proposal_id?: Numeric;
  isMoveable: Numeric;
  isRenameable: Numeric;
}

/** A section that the user has written for all proposals, as it stands in this one. */
export interface CustomSectionEntry {
  type: 'custom';
  id: number;
  custom_id: Numeric;
  user_proposals_id: Numeric;
  section_heading: string;
  /** This proposal's own heading for it. */
  custom_section_heading?: string | null;
  printorder: Numeric;
}

/** What the web site's options page knows of the active bid's proposal. */
export interface ProposalOptionsData {
  /** "Y" while the sections are being ordered. */
  orderSwitch?: string;
  sections: ProposalSectionEntry[];
  customSections: CustomSectionEntry[];
  /** Where "Done" leads to, when not empty. */
  fromCB?: string | null;
  scrollGoto?: Numeric | null;
  record: { user_proposals__id: Numeric; user_proposals__cb_pagenumbers?: string | null };
}

/** Reads the page's answer, which may have texts for numbers and an object for a list. */
export function readOptions(reply: string): ProposalOptionsData {
  const data = JSON.parse(reply) as Partial<ProposalOptionsData> | null;
  if (!data?.sections || !Array.isArray(data.customSections) || !data.record) {
    throw new Error('The answer has no sections');
  }
  const sections = Object.values(data.sections).map((entry) => ({
    ...withNumbers(entry, 'id', 'section_id', 'section_order', 'user_proposal_id'),
  }));
  const customSections = data.customSections.map((entry) => withNumbers(entry, 'id'));
  return {
    ...data,
    record: data.record,
    sections: sections.sort((a, b) => a.section_order - b.section_order),
    customSections: customSections.sort((a, b) => Number(a.printorder) - Number(b.printorder)),
  };
}

/** A field that the entry lacks stays away. */
function withNumbers<Entry extends object>(entry: Entry, ...fields: (keyof Entry)[]): Entry {
  const present = fields.filter((field) => entry[field] != null);
  return { ...entry, ...Object.fromEntries(present.map((field) => [field, Number(entry[field])])) };
}

export const headingOf = ({ custom_section_heading, section_heading }: CustomSectionEntry) =>
  custom_section_heading || section_heading;

/** The cover page and the letter stay in front; the site's own sections end at the eighteenth. */
export const mayPutSectionAt = (index: number) => index >= 2 && index <= 17;

/** What a tap in the list of sections sends to the web site. */
export interface OptionsChoice {
  section?: Numeric;
  customSection?: Numeric;
  pageNumbers?: 'Y' | 'N';
}

export function optionsForm(
  { record, scrollGoto }: ProposalOptionsData,
  choice: OptionsChoice,
  scroll: number,
) {
  const numbers = choice.pageNumbers ?? record.user_proposals__cb_pagenumbers;
  return {
    lastActive: String(choice.customSection ?? choice.section ?? '0'),
    lastSection: '0',
    customSection: choice.customSection === undefined ? 'N' : 'Y',
    user_proposals__id: record.user_proposals__id,
    scrollGoto,
    pageNumberPosition: String(scroll),
    user_proposals__cb_pagenumbers: numbers,
    // A check box travels only while it is ticked.
    ...(numbers === 'Y' && { toggle: 'on' }),
  };
}
