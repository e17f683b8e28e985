/*
 * Gathers the content of one bid's proposal as blocks, leaving printed order and markup to others.
 * The subject is read first, since the choices are worked out from it through a callback and the
 * layout is looked up by its trade and bid. Each part is then filled if it was chosen and
 * otherwise left empty, so a reader of the result needn't ask the choices again whether a part
 * belongs in it. Highlights, samples and hours are for the Janitorial trade alone.
 */
import type { UserRecords } from '../rights/userRecords.ts';
import type { SignedIn } from '../session/signedIn.ts';
import { isOn } from '../store/values.ts';
import { ownSection, promoPrefs } from '../tables/bids/proposalTables.ts';
import { serviceHighlights } from '../tables/bids/proposals/settings.ts';
import type { Trade } from '../tables/bids/trades.ts';
import { heading, text, type Block } from './blocks.ts';
import type { Choices } from './choices.ts';
import { servicePage, systemPage, type ServiceHighlight, type SystemHighlight } from './highlights.ts';
import { hoursSummaries } from './hours.ts';
import { chapterOf, proposalLayout, type Layout } from './layout.ts';
import { measurementSummary } from './measurements.ts';
import { sampleInspection, sampleTicket, sampleTimesheet, type Sample } from './samples.ts';
import { subjectOf, type Subject } from './subject.ts';
import { workSpecifications, type WorkArea } from './work.ts';

export interface Section {
  id: string;
  name: string;
  isFixed: boolean;
  endsPage: boolean;
  blocks: Block[];
}

/** All that a bid's proposal can hold, of which only what was chosen is worked out. */
export interface Proposal {
  subject: Subject;
  choices: Choices;
  layout: Layout;
  sections: Section[];
  ownSections: Pick<Section, 'id' | 'name' | 'blocks'>[];
  work: WorkArea[];
  measurement: Block[];
  hours: Record<'areas' | 'tasks' | 'building', Block[]>;
  system: Partial<Record<SystemHighlight, Block[]>>;
  samples: { ticket?: Sample; timesheet?: Block[]; inspection?: Sample };
  service: Partial<Record<ServiceHighlight, Block[]>>;
}

/**
 * The choices come as a function because they may depend on the bid, which is read only inside
 * `writeProposal`.
 */
export interface Wanted {
  trade: Trade;
  bidId: unknown;
  choices: (subject: Subject) => Choices;
}

export function writeProposal(records: UserRecords, user: SignedIn, wanted: Wanted): Proposal {
  const subject = subjectOf(records, user, wanted.trade, wanted.bidId);
  const choices = wanted.choices(subject);
  const { samples, system, service } = choices;
  const layout = proposalLayout(records, subject.trade, subject.bid);
  const isJanitorial = subject.trade.moduleName === 'Janitorial';
  const hasHours = isJanitorial && (choices.areaHours || choices.taskHours || choices.buildingHours);
  const hours = hasHours ? hoursSummaries(subject) : undefined;
  // The sample ticket and inspection list the bid's tasks, so the work is also worked out when
  // just one of them was chosen; with `choices.work` off, the `work` of the result still stays
  // empty.
  const needsWork = choices.work || (isJanitorial && (samples.ticket || samples.inspection));
  const work = needsWork ? workSpecifications(subject, choices.isByArea) : [];
  // A key whose page is undefined gets no entry at all, while an empty list of blocks would keep
  // its entry, since it is truthy.
  const chosenPages = <Key extends string>(keys: readonly Key[], page: (key: Key) => Block[] | undefined) =>
    Object.fromEntries(keys.flatMap((key) => (page(key) ? [[key, page(key)]] : []))) as Partial<
      Record<Key, Block[]>
    >;
  return {
    subject,
    choices,
    layout,
    sections: choices.proposal ? layout.sections.map((row) => section(subject, row)) : [],
    ownSections: choices.proposal ? ownSections(subject, layout) : [],
    work: choices.work ? work : [],
    measurement: choices.measurement ? measurementSummary(subject) : [],
    hours: {
      areas: (choices.areaHours && hours?.areas) || [],
      tasks: (choices.taskHours && hours?.tasks) || [],
      building: (choices.buildingHours && hours?.building) || [],
    },
    system: isJanitorial
      ? chosenPages(['job', 'ticket', 'timesheet', 'inspection'], (key) =>
          system[key] ? systemPage(key, hasOwnPage(records, key)) : undefined,
        )
      : {},
    samples: isJanitorial
      ? {
          ticket: samples.ticket ? sampleTicket(subject, work, choices.ticketId) : undefined,
          timesheet: samples.timesheet ? sampleTimesheet(subject) : undefined,
          inspection: samples.inspection ? sampleInspection(subject, work, choices.inspectionId) : undefined,
        }
      : {},
    service: isJanitorial
      ? chosenPages(serviceHighlights, (key) =>
          service[key].isChosen
            ? servicePage(key, service[key].isAlternate, String(subject.company['companyname']))
            : undefined,
        )
      : {},
  };
}

function section(subject: Subject, row: Layout['sections'][number]): Section {
  const { name, isFixed = false, endsPage = false, write } = chapterOf(row);
  // The bid's own name for the chapter wins. `??` falls back to the chapter's name for null or
  // undefined only, so an empty name stays empty.
  const ownName = String(row['section_name'] ?? name);
  // A heading whose text is exactly the chapter's default name takes the bid's own one; other
  // headings and blocks pass as they are.
  const blocks = write(subject).map((block) =>
    block.kind === 'heading' && block.text === name ? heading(ownName) : block,
  );
  return { id: String(row['section_id']), name: ownName, isFixed, endsPage, blocks };
}

const ownSections = ({ records }: Subject, { attached }: Layout): Proposal['ownSections'] =>
  attached.flatMap((row) => {
    // An attached row whose section can't be found is left out, and the others keep their order.
    const own = records.get(ownSection, row['custom_proposal_sections_id']);
    if (!own) return [];
    const name = String(row['custom_section_heading'] ?? own['section_heading']);
    return [{ id: String(own['id']), name, blocks: [heading(name), text(String(own['content'] ?? ''))] }];
  });

/**
 * Typed as a full record, so a further highlight can't be added without naming its column here.
 */
const ownPageColumns: Record<SystemHighlight, string> = {
  job: 'useJobCustom',
  ticket: 'useTicketCustom',
  timesheet: 'useTimesheetCustom',
  inspection: 'useInspectionCustom',
};

const hasOwnPage = (records: UserRecords, key: SystemHighlight) =>
  isOn(records.first(promoPrefs)?.[ownPageColumns[key]]);
