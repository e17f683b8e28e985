import type { Numeric } from '@/domain/Bids/Records/wire';
import type { TradeKey } from '@/wiring/tradeTable';
import type { PageSource } from '../../PageFlow/pageSource';
import {
  capital,
  isSet,
  planPages,
  textOf,
  type ProposalContent,
  type ProposalSection,
  type SpecifiedWork,
} from '../../PageFlow/pagePlan';

export interface PreviewSection extends ProposalSection {
  /** `isMoveable` is "1" when the user may choose its page break. */
  details?: { section_name: string; isMoveable?: Numeric | null };
}

/** An area of a janitorial bid. */
export interface PreviewJobSpec {
  cb: string;
  data: string;
  areadesc: string;
  jobSpec_pageBreak: unknown;
}

/** An area of another trade's bid with its worktypes; or a layout of a moving bid, with one text. */
export interface PreviewWorkSpec {
  cb: string;
  name: string;
  pageBreak: unknown;
  data: string[] | string;
  worktype_cbs?: string[];
  details?: { worktype: string; worktype_area_id: Numeric; worktype_pageBreak: unknown }[];
}

/** A bid's proposal, as the preview lays it out. */
export interface PreviewInputs extends ProposalContent {
  companyName: string;
  /** Its address; empty without one. */
  logo: string;
  showPageNumbers: boolean;
  formatCL: boolean;
  /** "A" when the work specifications are given by area, "B" for the whole building. */
  taskView: string;
  sections: PreviewSection[];
  jobSpecs: PreviewJobSpec[];
  workSpecs: PreviewWorkSpec[];
}

export type PageBreakKind = 'proposal' | 'jobspecs' | 'workspecs' | 'worktype';

export const noInputs: PreviewInputs = {
  companyName: '',
  logo: '',
  showPageNumbers: false,
  formatCL: false,
  taskView: 'B',
  sections: [],
  jobSpecs: [],
  workSpecs: [],
};

export function planPreview(inputs: PreviewInputs, trade: TradeKey): PageSource {
  const { companyName, showPageNumbers, logo } = inputs;
  const steps = planPages(inputs, {
    boxlessSectionsBreak: true,
    customSections: { ignoresBlankEnd: true },
    specifications: specificationsOf(inputs, trade),
    highlightText: (name) => textOf(inputs[`${name}HighlightData`]),
    sampleText: (name) => textOf(inputs[`sample${name}`]),
    fitsSamples: true,
  });
  return { steps, companyName, showPageNumbers, logos: logo ? [logo] : [], bids: [inputs] };
}

/** With the page break of one entry changed. For a worktype `outerIndex` is its area's. */
export function togglePageBreak(
  inputs: PreviewInputs,
  index: number,
  checkbox: PageBreakKind,
  outerIndex = 0,
): PreviewInputs {
  const { sections, jobSpecs, workSpecs } = inputs;
  switch (checkbox) {
    case 'proposal':
      return { ...inputs, sections: toggled(sections, index, 'newPage') };
    case 'jobspecs':
      return { ...inputs, jobSpecs: toggled(jobSpecs, index, 'jobSpec_pageBreak') };
    case 'workspecs':
      return { ...inputs, workSpecs: toggled(workSpecs, index, 'pageBreak') };
    case 'worktype': {
      const area = workSpecs[outerIndex];
      const details = toggled(area.details ?? [], index, 'worktype_pageBreak');
      return { ...inputs, workSpecs: workSpecs.with(outerIndex, { ...area, details }) };
    }
  }
}

/** The flag keeps the form in which the server sent it. */
function toggled<T extends object>(rows: T[], index: number, name: keyof T): T[] {
  const row = rows[index];
  const isText = typeof row[name] === 'string';
  return rows.with(index, { ...row, [name]: isText ? (isSet(row[name]) ? '0' : '1') : !isSet(row[name]) });
}

function specificationsOf(inputs: PreviewInputs, trade: TradeKey): SpecifiedWork[] {
  const { jobSpecs, workSpecs, taskView } = inputs;
  const isIncluded = (part: 'jobSpecs' | 'workSpecs') => inputs[`include${capital(part)}`] === 'Y';
  // The first box of each list is disabled: that entry starts a page, or goes on after its area's name, anyhow.
  const breaks = (text: string, cb: string | undefined, flag: unknown, index: number) =>
    !!text && (!cb || (index > 0 && isSet(flag)));

  if (isIncluded('jobSpecs'))
    return jobSpecs.map(({ data, cb, jobSpec_pageBreak }, index) => ({
      text: textOf(data),
      startsPage: breaks(textOf(data), cb, jobSpec_pageBreak, index),
    }));
  if (!isIncluded('workSpecs')) return [];
  if (trade === 'moving')
    return workSpecs.map(({ data, cb, pageBreak }, index) => ({
      text: textOf(data),
      startsPage: breaks(textOf(data), cb, pageBreak, index),
    }));
  return workSpecs.flatMap(({ data, cb, worktype_cbs, details }) =>
    [data]
      .flat()
      .map(textOf)
      .map((text, index) => ({
        text,
        startsPage:
          breaks(text, worktype_cbs?.[index], details?.[index]?.worktype_pageBreak, index) ||
          (taskView === 'A' && !cb && !index),
      })),
  );
}
