import { isOne, isYes } from '@/domain/Bids/Proposals/flags';
import { serviceHighlights } from '@/domain/Bids/Proposals/highlights';
import type { Fields } from '@/domain/Bids/Records/wire';
import { pour, whole, type PageStep, type PourOptions } from './pageStep';
import { sampleInspectionForm, sampleTicketForm } from './samplePage';

/** A bid's proposal as the web site prepares it: texts, each with the flag that says whether it is printed. */
export interface ProposalContent extends Fields {
  sections?: ProposalSection[];
  customSectionsData?: string;
}

export interface ProposalSection {
  /** The id of its page-break box; empty when it has none. */
  cb: string;
  data: string;
  /** The next section starts a page. */
  newPage: unknown;
}

/** An area, layout or worktype of the specifications. */
export interface SpecifiedWork {
  text: string;
  startsPage: boolean;
}

/** Where one bid's proposal and the members of a combined one differ. */
export interface PageRules {
  /** A section without a page-break box starts a page. */
  boxlessSectionsBreak?: boolean;
  /** An empty section opens the page that was due, and the next one goes on there. */
  emptySectionsOpenPages?: boolean;
  sections?: PourOptions;
  customSections?: PourOptions;
  /** The first one always starts a page. */
  specifications: SpecifiedWork[];
  highlightText: (name: string) => string;
  /** By name: Ticket, Timesheet or Inspection. */
  sampleText: (name: string) => string;
  /** A sample's areas and rows are chosen one by one, in place of its first page. */
  fitsSamples?: boolean;
}

/** In the order of their pages. */
const reports = [
  'buildingMeasurement',
  'buildingMeasurements',
  'layoutMeasurements',
  'taskHours',
  'areaHours',
  'buildingHours',
];
const sectionMark = '<div class="breakBefore"></div>';

/** The pages of one bid, in their printed order. */
export function planPages(content: ProposalContent, rules: PageRules): PageStep[] {
  const highlight = (name: string) =>
    isOne(content[`include${capital(name)}Highlight`]) ? [whole(rules.highlightText(name))] : [];
  const sample = (name: string) => (isOne(content[`includeSample${name}`]) ? [samplePage(name, rules)] : []);

  return [
    ...(isYes(content['includeProposal']) ? proposalSteps(content, rules) : []),
    ...highlight('job'),
    ...specificationSteps(rules.specifications),
    ...reports
      .filter((name) => isYes(content[`include${capital(name)}`]))
      .map((name) => pour(textOf(content[name]), true)),
    ...['Ticket', 'Timesheet', 'Inspection'].flatMap((name) => [
      ...highlight(name.toLowerCase()),
      ...sample(name),
    ]),
    // Of two at one place only the first is printed.
    ...serviceHighlights.flatMap((_, place) => {
      const chosen = serviceHighlights.find(
        ({ key }) =>
          Number(content[`${key}Order`]) === place && isOne(content[`include${capital(key)}Highlight`]),
      );
      return chosen ? [whole(rules.highlightText(chosen.key))] : [];
    }),
  ];
}

function proposalSteps(content: ProposalContent, rules: PageRules): PageStep[] {
  const steps: PageStep[] = [];
  let startsPage = !isYes(content['includeCoverLetter']);
  for (const { cb, data, newPage } of content.sections ?? []) {
    const text = textOf(data).trim();
    if (rules.boxlessSectionsBreak && !cb && text) startsPage = true;
    const opensPage = startsPage && !!(text || rules.emptySectionsOpenPages);
    const { pageClass } = rules.sections ?? {};
    if (text || opensPage)
      steps.push(pour(text, opensPage, { ...rules.sections, startClass: pageClass, blanksBreaks: true }));
    startsPage = (startsPage && !opensPage) || (isSet(newPage) && !!text);
  }

  const [first, ...marked] = textOf(content.customSectionsData).split(sectionMark);
  const options = { ...rules.customSections, blanksBreaks: true };
  // Text before the first mark isn't printed.
  if (marked.length) steps.push(...marked.map((text) => pour(sectionMark + text, true, options)));
  else if (first) steps.push(pour(first, false, options));
  return steps;
}

function specificationSteps(specifications: SpecifiedWork[]): PageStep[] {
  return specifications.map(({ text, startsPage }, index) => pour(text, startsPage || !index));
}

function samplePage(name: string, { sampleText, fitsSamples }: PageRules): PageStep {
  const text = sampleText(name);
  if (name === 'Timesheet') return whole(text);
  if (!fitsSamples) return pour(text, true, { limit: 1 });
  return { kind: 'sample', text, form: name === 'Ticket' ? sampleTicketForm : sampleInspectionForm };
}

/** Page-break flags arrive as true, 1, "1" or "Y". */
export const isSet = (flag: unknown) => flag === true || isOne(flag) || isYes(flag);

export const capital = (name: string) => name[0].toUpperCase() + name.slice(1);

export const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
