import { storedDay } from '@/common/Time/storedDay';
import { kindOfChecklist, type ShownChecklist } from '@/domain/Checklists/checklist';

/** The left and the right text of a line. */
type Line = readonly [string | null, string | null];

interface ChecklistTexts {
  lines: readonly Line[];
  /** How the last line looks. */
  lastLine?: 'complete' | 'link';
  /** Below the lines, as a bar. */
  showsProgress?: true;
}

/** What a list shows of a checklist, line by line. */
export function checklistTexts(checklist: ShownChecklist, isOfTicket: boolean): ChecklistTexts {
  const { checklistName, categoryName, ticketNumber, numTasks } = checklist;
  const kind = kindOfChecklist(checklist);
  const head: Line = [checklistName, categoryName];
  const place = placeOf(checklist);
  const person = [checklist.firstName, checklist.lastName].filter(Boolean).join(' ');
  const day = dayOf(checklist);
  const progress = `${checklist.completedTasks} of ${numTasks}`;

  if (kind === 'blueprint') return { lines: [head, [place, `${numTasks} tasks`]] };
  if (kind === 'inProgress')
    return isOfTicket
      ? { lines: [head, ['In Progress', null]], showsProgress: true }
      : { lines: [head, [place, person], [day, ticketNumber]], lastLine: 'link' };
  const percent = Number(numTasks) > 0 ? Math.round(Number(checklist.percentTasksCompleted) * 100) : 0;
  const dayAndTicket = [day, ticketNumber].filter(Boolean).join(' | ');
  return {
    lines: [head, [place, person], [dayAndTicket, `${progress}\u00a0\u00a0${percent}%`]],
    lastLine: Number(checklist.completedTasks) === Number(numTasks) ? 'complete' : undefined,
  };
}

const placeOf = ({ buildingname, customerName }: ShownChecklist) =>
  buildingname ? `${buildingname} (${customerName})` : customerName;

/** "3/9/2024", whatever order the user prefers elsewhere. */
const dayOf = ({ displayDate }: ShownChecklist) => storedDay(displayDate, 'MM/DD/YYYY').replace(/\b0/g, '');
