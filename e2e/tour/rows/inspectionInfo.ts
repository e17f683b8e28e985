import { demoInspection, openInspection } from '../../inspections/support/demoInspections.ts';
import type { Row } from '../row.ts';
import { tap } from '../steps.ts';

const { showroom, quarterly } = demoInspection;

// prettier-ignore
export const rows: Row[] = [
  { name: 'inspections/info', state: 'member.inspections.detail.info', user: 'master', shows: 'Showroom before', steps: [openInspection(showroom)] },
  { name: 'inspections/infoCompleted', state: 'member.inspections.detail.info', user: 'master', shows: 'View Ticket', steps: [openInspection(quarterly)] },
  { name: 'inspections/infoType', state: 'member.inspections.detail.info', user: 'master', shows: 'Mark Internal?',
    steps: [openInspection(showroom), tap('Type: Standard'), tap('Internal', 'option')] },
  { name: 'inspections/history', state: 'member.inspections.detail.history', user: 'master', shows: 'by', steps: [openInspection('24', 'history')] },
  { name: 'inspections/historyNote', state: 'member.inspections.detail.comment', user: 'master', shows: 'Delete',
    steps: [openInspection('24', 'history'), tap(/private event/)] },
  { name: 'inspections/time', state: 'member.inspections.detail.time', user: 'master', shows: 'Total', steps: [openInspection(showroom, 'time')] },
];
