import { isSet } from '../../PageFlow/pagePlan';
import type { PageBreakKind, PreviewInputs } from './previewInputs';

/** A box that decides where the proposal starts a new page. */
export interface PageBreakBox {
  id: string;
  label: string;
  checked: boolean;
  /** It has no choice: its text starts a page, or goes on, in any case. */
  disabled: boolean;
  /** The arguments of `togglePageBreak`. */
  toggle: [index: number, checkbox: PageBreakKind, outerIndex?: number];
  isInner?: true;
}

export interface PageBreakList {
  title: string;
  boxes: PageBreakBox[];
}

/** The boxes beside the pages, as far as the proposal holds what they are about. */
export function pageBreakLists(inputs: PreviewInputs, hasProposal: boolean): PageBreakList[] {
  const lists = [
    { title: 'Start NEW Page:', boxes: hasProposal ? sectionBoxes(inputs) : [] },
    { title: 'Job Specifications', boxes: inputs['includeJobSpecs'] === 'Y' ? areaBoxes(inputs) : [] },
    { title: 'Work Specifications', boxes: inputs['includeWorkSpecs'] === 'Y' ? workBoxes(inputs) : [] },
  ];
  return lists.filter(({ boxes }) => boxes.length);
}

function sectionBoxes({ sections }: PreviewInputs): PageBreakBox[] {
  return sections
    .map(({ cb, newPage, details }, index) => ({
      id: cb,
      label: details?.section_name ?? '',
      checked: isSet(newPage),
      toggle: [index, 'proposal'] satisfies PageBreakBox['toggle'],
      isMoveable: String(details?.isMoveable) === '1',
    }))
    .filter(({ isMoveable }) => isMoveable)
    .map((box, place) => ({ ...box, disabled: !place }));
}

function areaBoxes({ jobSpecs }: PreviewInputs): PageBreakBox[] {
  return jobSpecs.map(({ cb, areadesc, jobSpec_pageBreak }, index) => ({
    id: cb,
    label: areadesc,
    ...ticked(jobSpec_pageBreak, index),
    toggle: [index, 'jobspecs'],
  }));
}

function workBoxes({ workSpecs }: PreviewInputs): PageBreakBox[] {
  // A layout of a moving bid has no worktypes; an area without any has no text either.
  return workSpecs.flatMap(({ cb, name, pageBreak, details }, area): PageBreakBox[] =>
    details?.length === 0
      ? []
      : [
          { id: cb, label: name, ...ticked(pageBreak, area), toggle: [area, 'workspecs'] },
          ...(details ?? []).map((work, index): PageBreakBox => ({
            id: `worktype_cb_${work.worktype_area_id}`,
            label: work.worktype,
            ...ticked(work.worktype_pageBreak, index),
            toggle: [index, 'worktype', area],
            isInner: true,
          })),
        ],
  );
}

/** The first box of a list is never ticked. */
const ticked = (flag: unknown, index: number) => ({ checked: index > 0 && isSet(flag), disabled: !index });
