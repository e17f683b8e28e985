/*
 * Tour rows for an inspection's info, history, notes and time. `openInspection` lands on the info
 * tab unless a second argument names another, and further taps lead to a dialog or a detail
 * screen. The type row stops at its question without answering it, so its steps never confirm the
 * change. The two note rows end in the same comment state but arrive by different ways, one
 * through an item in the areas and one through the history.
 */
import { demoInspection, openInspection } from '../../inspections/support/demoInspections.ts';
import type { Row } from '../row.ts';
import { tap } from '../steps.ts';

/**
 * The rows rely on what each demo inspection holds: `quarterly` has the ticket link, the sent
 * email and the time of 1:15, while `restrooms` must stay without inspects for its refusal to
 * appear.
 */
const { showroom, quarterly, restrooms, skipped } = demoInspection;

// prettier-ignore
export const rows: Row[] = [
  { name: 'inspections/info', state: 'member.inspections.detail.info', user: 'master', shows: 'Showroom before', steps: [openInspection(showroom)] },
  { name: 'inspections/infoCompleted', state: 'member.inspections.detail.info', user: 'master', shows: 'View Ticket', steps: [openInspection(quarterly)] },
  { name: 'inspections/infoType', state: 'member.inspections.detail.info', user: 'master', shows: 'Mark Internal?',
    steps: [openInspection(showroom), tap('Type: Standard'), tap('Internal', 'option')] },
  { name: 'inspections/infoOfCleaner', state: 'member.inspections.detail.info', user: 'staff', shows: 'Showroom before', steps: [openInspection(showroom)] },
  { name: 'inspections/infoNoInspects', state: 'member.inspections.detail.info', user: 'master', shows: 'N/A: no inspects',
    steps: [openInspection(restrooms), tap(/^Status/), tap('Completed', 'option')] },
  { name: 'inspections/historyFull', state: 'member.inspections.detail.history', user: 'master', shows: 'emailed by', steps: [openInspection(quarterly, 'history')] },
  { name: 'inspections/sentEmail', state: 'member.inspections.detail.history', user: 'master', shows: 'frontdesk',
    steps: [openInspection(quarterly, 'history'), tap(/emailed by/)] },
  { name: 'inspections/itemNote', state: 'member.inspections.detail.comment', user: 'master', shows: 'Delete',
    steps: [openInspection(showroom, 'areas'), tap(/Showroom/), tap(/Showroom 1/), tap('Edit note on Tile floor')] },
  { name: 'inspections/history', state: 'member.inspections.detail.history', user: 'master', shows: 'by', steps: [openInspection(skipped, 'history')] },
  { name: 'inspections/historyNote', state: 'member.inspections.detail.comment', user: 'master', shows: 'Delete',
    steps: [openInspection(skipped, 'history'), tap(/private event/)] },
  { name: 'inspections/time', state: 'member.inspections.detail.time', user: 'master', shows: '1:15', steps: [openInspection(quarterly, 'time')] },
];
