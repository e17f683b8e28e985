/*
 * Builds the example pages of a proposal: a ticket and an inspection that list the bid's own
 * tasks, and a timesheet with a fixed week. The first two share `sample`, which takes the work
 * areas already worked out; they differ in their kind and in one block of facts. The samples hold
 * the tasks of all areas given, and cutting them to one page is left to the code that renders
 * them.
 */
import type { Row } from '../store/table.ts';
import { inspectionTemplate } from '../tables/inspections/tables.ts';
import { ticketTemplate } from '../tables/tickets/tables.ts';
import { facts, grid, note, subheading, title, type Block } from './blocks.ts';
import type { Subject } from './subject.ts';
import type { WorkArea } from './work.ts';

/** One page that shows a customer what a ticket or an inspection will look like. */
export interface Sample {
  kind: 'ticket' | 'inspection';
  head: Block[];
  sections: { name: string; lines: string[] }[];
}

/** The work of the bid, as the ticket or the inspection that was made from it lists it. */
function sample(kind: Sample['kind'], more: Block, areas: WorkArea[]): Sample {
  return {
    kind,
    head: [title(`Sample ${kind}`), note('An example of what you will get from us.'), more],
    sections: areas.map((area) => ({ name: area.name, lines: area.parts.flatMap(tasksOf) })),
  };
}

/**
 * Tasks are the first column of the grids, so headings, notes and plain text are passed over. An
 * area without a grid keeps its name, with no lines.
 */
const tasksOf = ({ blocks }: WorkArea['parts'][number]) =>
  blocks.flatMap((block) => (block.kind === 'grid' ? block.rows.map(([task]) => task) : []));

const place = (subject: Subject): [string, unknown][] => [
  ['Customer', subject.customer['name']],
  ['Building', subject.building.name],
  ['Address', subject.building.address],
];

export function sampleTicket(subject: Subject, areas: WorkArea[], templateId: unknown): Sample {
  // The template lends only its number and name; without one the bid's name stands in and the
  // number is undefined.
  const template: Row | undefined = subject.records.get(ticketTemplate, templateId);
  const more = facts(
    ['Ticket', template?.['templateNumber']],
    ['Name', template?.['templateName'] ?? subject.name],
    ...place(subject),
    ['Crew', 'Night crew'],
  );
  return sample('ticket', more, areas);
}

export function sampleInspection(subject: Subject, areas: WorkArea[], templateId: unknown): Sample {
  const template: Row | undefined = subject.records.get(inspectionTemplate, templateId);
  const more = facts(
    ['Name', template?.['name'] ?? subject.name],
    ...place(subject),
    ['Inspector', subject.author],
    ['Ratings', 'Excellent, good, fair, poor'],
  );
  return sample('inspection', more, areas);
}

/**
 * Hours are rounded: 6:02 PM to 8:31 PM is 2 h 29 min and shows as 2.5. They add up to the total
 * written out in `sampleTimesheet`, 4 × 2.5 + 3.0 = 13.0, so both have to change together.
 */
const week = [
  ['Monday', '6:02 PM', '8:31 PM', '2.5'],
  ['Tuesday', '5:58 PM', '8:27 PM', '2.5'],
  ['Wednesday', '6:01 PM', '8:33 PM', '2.5'],
  ['Thursday', '6:04 PM', '8:32 PM', '2.5'],
  ['Friday', '5:59 PM', '8:58 PM', '3.0'],
];

export const sampleTimesheet = (subject: Subject): Block[] => [
  title('Sample timesheet'),
  facts(...place(subject)),
  subheading('Night crew'),
  grid(
    [
      { name: 'Day', width: 31 },
      { name: 'Checked in', width: 23, isNumber: true },
      { name: 'Checked out', width: 23, isNumber: true },
      { name: 'Hours', width: 23, isNumber: true },
    ],
    week,
    ['Total', '', '', '13.0'],
  ),
  note('An example. Every check-in is recorded at the building, with its time and place.'),
];
