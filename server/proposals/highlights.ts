/*
 * Turns the key of a highlight into the blocks of its page, which is one full picture with a
 * label. The file name is put together from a stem in the tables below, a suffix for a variant and
 * a fixed ending, so the pictures must be stored under exactly these names.
 */
import type { serviceHighlights } from '../tables/bids/proposals/settings.ts';
import { note, picture, type Block } from './blocks.ts';

export type ServiceHighlight = (typeof serviceHighlights)[number];
export type SystemHighlight = 'job' | 'ticket' | 'timesheet' | 'inspection';

const services: Record<ServiceHighlight, [file: string, label: string]> = {
  screening: ['Background_Checks', 'Background Checks'],
  supplies: ['Supplies_Equipment', 'Supplies & Equipment'],
  uniform: ['Uniform_Shirts', 'Uniform Shirts'],
  badge: ['ID_Badges', 'ID Badges'],
  supervision: ['Front-Line_Supervision', 'Front-Line Supervision'],
  sameday: ['Same-Day_Response', 'Same Day Response'],
  testing: ['ATP_Testing', 'ATP Testing'],
  disinfect: ['COVID-19_Disinfecting', 'COVID-19 Disinfecting'],
};

/**
 * The Record type demands an entry for each key, so a new SystemHighlight doesn't compile until it
 * has a picture and a label.
 */
const systems: Record<SystemHighlight, [file: string, label: string]> = {
  job: ['Work_Plan', 'Our Work Plan'],
  ticket: ['Service_Requests', 'Service Requests'],
  timesheet: ['Time_Tracking', 'Time Tracking'],
  inspection: ['Quality_Inspections', 'Quality Inspections'],
};

/**
 * The two numbers are those of pictureRatio in pdf.ts; pictures of another shape need both
 * changed.
 */
const fileOf = (name: string) => `${name}_2125x2770.png`;

/** An account may have a page of its own in place of the standard one. */
export const systemFile = (key: SystemHighlight, isOwn: boolean) =>
  fileOf(isOwn ? `${systems[key][0]}_Own` : systems[key][0]);

export const systemPage = (key: SystemHighlight, isOwn: boolean): Block[] => [
  picture(systemFile(key, isOwn), systems[key][1]),
];

export const servicePage = (key: ServiceHighlight, isAlternate: boolean, company: string): Block[] => {
  // For badge as an alternate, the file is ID_Badges_Alternative_2125x2770.png, and the label
  // stays the same.
  const [file, label] = services[key];
  return [note(company), picture(fileOf(isAlternate ? `${file}_Alternative` : file), label)];
};
