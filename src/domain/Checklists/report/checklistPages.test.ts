/*
 * Checks the drawings that layOutChecklist returns, without making a PDF. The first table of cases
 * compares the printed texts and the filled circles of a result and of a checklist in progress;
 * the second feeds in overlong names, notes and photos and expects no overlaps and a fixed number
 * of pages. Each case overrides a few fields of one shared report.
 */
import { measureWith, newDocument } from '@/common/Pdf/helvetica';
import { inMillimetres } from '@/common/Pdf/pageUnits';
import { collisions } from '@/domain/Reports/testing/collisions';
import {
  layOutChecklist,
  type ChecklistReportData,
  type ReportedArea,
  type ReportedChecklist,
} from './checklistPages';

const result: ReportedChecklist = {
  checklistName: 'Evening round',
  firstName: 'Ana',
  lastName: 'Torres',
  ticketNumber: '1004',
  categoryName: null,
  completedTasks: '1',
  numTasks: '3',
  percentTasksCompleted: '0.3333',
  isResults: '1',
};
const lobby: ReportedArea = {
  customName: 'Lobby',
  originalName: 'Entrance',
  completedTasks: '1',
  notes: 'Keys at the desk',
  tasks: [
    { taskDesc: 'Mats', isDone: '1' },
    { taskDesc: 'Doors', isDone: '0' },
  ],
  photos: [],
};
/**
 * The first area has no tasks and must not be printed, so "Lobby" is expected once although two
 * areas carry that name.
 */
const report: ChecklistReportData = {
  checklist: result,
  completionDate: '12/26/2026',
  company: { companyName: null },
  place: null,
  areas: [{ ...lobby, tasks: [] }, lobby],
  showNotesImages: true,
};

const layOut = async (more: Partial<ChecklistReportData>) =>
  layOutChecklist(measureWith(newDocument(inMillimetres), inMillimetres), { ...report, ...more });

const infoOfResult = ['Completed', '12/26/2026', 'Employee', 'Ana Torres', 'Ticket', '1004', 'Category'];

it.each([
  [
    'a result',
    {},
    [...infoOfResult, '1 of 3  33%', '1 of 2', 'Lobby', 'Mats', 'Doors', 'Keys at the desk'],
    1,
  ],
  [
    'a checklist in progress',
    { checklist: { ...result, isResults: '0' as const }, showNotesImages: false },
    ['Completed', 'Employee', 'Ticket', 'Category', 'Lobby', 'Mats', 'Doors'],
    0,
  ],
])('prints %s', async (_, more, expected, ticks) => {
  const [page] = (await layOut(more)).pages;
  const texts = page.flatMap((drawing) => (drawing.kind === 'text' ? [drawing.text] : []));
  // Compares only what follows the table's title "Checklist", which leaves the head of the page
  // out.
  expect(texts.slice(texts.indexOf('Checklist') + 1)).toEqual(expected);
  // A filled circle marks a done task. The checklist in progress expects 0 although "Mats" has
  // isDone "1", since ticks belong to results.
  expect(page.filter((drawing) => drawing.kind === 'circle' && drawing.fill)).toHaveLength(ticks);
});

/**
 * 37 characters six times make 222, too long for one line; the notes below repeat that twenty
 * times.
 */
const wordy = 'Doors gaping by the glass partition. '.repeat(6);
const photo = { data: 'data:', width: 900, height: 900 };
const long: ReportedArea = {
  ...lobby,
  customName: wordy,
  notes: wordy.repeat(20),
  tasks: [{ taskDesc: wordy, isDone: '1' }],
};

it.each([
  [
    'long names',
    { checklist: { ...result, checklistName: wordy }, company: { companyName: wordy, logo: 'data:' } },
    1,
  ],
  ['long notes between photos', { areas: [{ ...long, photos: [photo, photo, photo, photo] }, long] }, 4],
])('keeps %s apart', async (_, more, pageCount) => {
  const laidOut = await layOut(more);
  expect(collisions(laidOut)).toEqual([]);
  expect(laidOut.pages).toHaveLength(pageCount);
});
