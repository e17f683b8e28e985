import type { Fields } from '@/domain/Bids/Records/wire';
import type { PageSource } from '../../PageFlow/pageSource';
import type { PageStep, PourOptions } from '../../PageFlow/pageStep';
import {
  planPages,
  textOf,
  type PageRules,
  type ProposalContent,
  type SpecifiedWork,
} from '../../PageFlow/pagePlan';

/** One bid of a combined proposal. */
export interface CombinedPreviewMember extends ProposalContent {
  reportName: string;
  /** The web site's name of its trade. */
  module: string;
  logoPath?: string | null;
  formatCL?: boolean;
}

/** What the web site answers: the company's name, "Y" for page numbers, the members by their bid's id, their order. */
export type CombinedPreviewData = [
  companyName: string,
  showPageNumbers: string,
  bidsData: Record<string, CombinedPreviewMember>,
  printOrder: (string | number)[],
];

/** The members in their order. An id without a member takes no number. */
export function planCombinedPreview([
  company,
  numbers,
  bidsData,
  printOrder,
]: CombinedPreviewData): PageSource {
  const members = printOrder.flatMap((id) => (bidsData[id] ? [{ id: String(id), bid: bidsData[id] }] : []));
  return {
    companyName: company,
    showPageNumbers: numbers === 'Y',
    bids: members.map(({ bid }) => bid),
    logos: members.flatMap(({ bid }) => bid.logoPath || []),
    steps: members.flatMap(({ id, bid }, index): PageStep[] => [
      { kind: 'header', id, text: `#${index + 1} ${bid.reportName}` },
      ...planMember(bid),
    ]),
  };
}

function planMember(member: CombinedPreviewMember): PageStep[] {
  const rules = memberRules(member);
  return rules ? planPages(member, rules) : [];
}

const others = ['maidService', 'carpet', 'window', 'tile', 'constructionCleaning'];
const withClass = ['maidService', 'window', 'constructionCleaning'];

function memberRules(member: CombinedPreviewMember): PageRules | undefined {
  const { module } = member;
  const common = {
    highlightText: (name: string) => textOf(member[`${name}HighlightTemplate`]),
    sampleText: (name: string) => textOf(member[`${name.toLowerCase()}SampleTemplate`]),
  };
  if (module === 'janitorial')
    return {
      ...common,
      customSections: { ignoresBlankEnd: true },
      specifications: specificationsOf(member, 'JobSpecs'),
    };
  if (module !== 'moving' && !others.includes(module)) return undefined;

  const options: PourOptions = withClass.includes(module) ? { pageClass: `${module}Proposal` } : {};
  return {
    ...common,
    emptySectionsOpenPages: true,
    sections: { ...options, halvesByWidth: true },
    customSections: options,
    specifications: specificationsOf(member, 'WorkSpecs'),
  };
}

/** A moving bid's layouts and a janitorial bid's areas start a page when they have no page-break box. */
function specificationsOf(member: CombinedPreviewMember, part: 'JobSpecs' | 'WorkSpecs'): SpecifiedWork[] {
  if (member[`include${part}`] !== 'Y') return [];
  const rows = (member[part === 'JobSpecs' ? 'jobSpecs' : 'workSpecs'] ?? []) as Fields[];
  if (others.includes(member.module))
    return rows.flatMap(({ data }) =>
      [data].flat().map((text) => ({ text: textOf(text), startsPage: false })),
    );
  return rows.map(({ cb, data }) => ({ text: textOf(data), startsPage: !!data && !cb }));
}
