import type { Row } from '../row.ts';
import { inTurn, open, see, tap, tapText } from '../steps.ts';

const schedule = 'member.schedules.schedule.list';
const select = inTurn(open(schedule), tap('Select'));

// prettier-ignore
export const rows: Row[] = [
  { name: 'schedules/day', state: schedule, user: 'staff', shows: 'Scrub the pool deck' },
  { name: 'schedules/dayOfManager', state: schedule, user: 'master', shows: 'No Tickets Scheduled' },
  { name: 'schedules/select', state: schedule, user: 'master', shows: 'Customer', steps: [select] },
  { name: 'schedules/unassigned', state: schedule, user: 'master', shows: 'Restock paper and soap',
    steps: [select, tapText('Select...'), tap('unassigned today', 'option'), see('Restock')] },
];
