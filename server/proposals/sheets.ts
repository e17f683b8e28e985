/*
 * Puts the parts of a proposal in their order and divides them into sheets. Chapters and worktypes
 * pass through `joined`, which lets them share a sheet until a page break is asked for. The other
 * parts each get a sheet of their own, and those that are empty drop out at the end.
 */
import { grid, heading, type Block } from './blocks.ts';
import type { Proposal } from './proposal.ts';
import type { Sample } from './samples.ts';

/** What begins on a new page of the printed proposal and runs on for as long as it takes. */
export type Sheet = Block[];

/** A proposal in its printed order. */
export function sheetsOf(proposal: Proposal): Sheet[] {
  const { sections, ownSections, work, system, samples, measurement, hours, service, choices } = proposal;
  const services = Object.entries(service).sort(
    ([a], [b]) => orderOf(a as keyof typeof service) - orderOf(b as keyof typeof service),
  );
  return [
    ...joined(sections.map(({ blocks, endsPage }) => ({ blocks, endsPage }))),
    ...ownSections.map(({ blocks }) => blocks),
    system.job ?? [],
    ...joined(
      work.flatMap(({ parts, hasPageBreak }) =>
        parts.map((part, at) => ({
          blocks: part.blocks,
          startsPage: part.hasPageBreak || (hasPageBreak && at === 0),
        })),
      ),
    ),
    measurement,
    hours.tasks,
    hours.areas,
    hours.building,
    system.ticket ?? [],
    samples.ticket ? sampleBlocks(samples.ticket) : [],
    system.timesheet ?? [],
    samples.timesheet ?? [],
    system.inspection ?? [],
    samples.inspection ? sampleBlocks(samples.inspection) : [],
    ...services.map(([, blocks]) => blocks),
  ].filter(({ length }) => length);

  function orderOf(key: keyof typeof service) {
    return choices.service[key].order;
  }
}

interface Run {
  blocks: Block[];
  startsPage?: boolean;
  endsPage?: boolean;
}

/**
 * Of three filled runs of which only the first has `endsPage`, the first gets a sheet and the
 * other two share the next.
 */
function joined(runs: Run[]): Sheet[] {
  const sheets: Sheet[] = [];
  let needsPage = true;
  for (const { blocks, startsPage, endsPage } of runs) {
    // Skipped before `needsPage` is set, so a break that the last filled run asked for still holds
    // for the next filled one.
    if (!blocks.length) continue;
    // The list is copied, as later runs are pushed onto it and the proposal's own blocks must stay
    // as they are. `needsPage` starts as true, so the first filled run makes the sheet that
    // `at(-1)!` counts on.
    if (needsPage || startsPage) sheets.push([...blocks]);
    else sheets.at(-1)!.push(...blocks);
    needsPage = endsPage ?? false;
  }
  return sheets;
}

/** The first areas only, which fit on the one page that a sample has. */
function sampleBlocks({ kind, head, sections }: Sample): Block[] {
  const result = kind === 'ticket' ? 'Done' : 'Rating';
  const columns = [
    { name: 'Task', width: 80 },
    { name: result, width: 20, isNumber: true },
  ];
  return [
    ...head,
    ...sections.slice(0, 3).flatMap(({ name, lines }) => [
      heading(name),
      grid(
        columns,
        lines.slice(0, 5).map((task) => [task, kind === 'ticket' ? 'yes' : 'Good']),
      ),
    ]),
  ];
}
