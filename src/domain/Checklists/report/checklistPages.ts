/*
 * Lays out a checklist report as drawings on pages, without reading data or writing the PDF
 * itself. The head with its info table comes first, and where it ends decides where the areas
 * start. From there one RunningHeight goes through the helpers: they draw at its y and move it
 * down, so the order of calls is the order on paper. Whether the checklist is a result decides
 * about completion details, counts and ticks, while showNotesImages decides about notes and
 * photos.
 */
import type { FontMeasure } from '@/common/Pdf/helvetica';
import { drawPhotos, type ReportPhoto } from '@/common/Pdf/photoGrid';
import type { ReportPages } from '@/common/Pdf/reportPages';
import { RunningHeight } from '@/common/Pdf/runningHeight';
import { pdfDefaults as shared } from '@/domain/Reports/pdfDefaults';
import {
  createHeader,
  type InfoRow,
  type ReportCompany,
  type ReportPlace,
} from '@/domain/Reports/reportHead';
import { bodyLimits, newReport, rightMargin, writeParagraph } from '@/domain/Reports/reportPage';
import type { ChecklistTaskRow, ShownChecklist, ShownChecklistArea } from '../checklist';

/** What a report prints of a checklist's record. */
export type ReportedChecklist = Pick<
  ShownChecklist,
  | 'checklistName'
  | 'firstName'
  | 'lastName'
  | 'ticketNumber'
  | 'categoryName'
  | 'completedTasks'
  | 'numTasks'
  | 'percentTasksCompleted'
  | 'isResults'
>;

export type ReportedTask = Pick<ChecklistTaskRow, 'taskDesc' | 'isDone'>;

export interface ReportedArea extends Pick<
  ShownChecklistArea,
  'customName' | 'originalName' | 'completedTasks' | 'notes'
> {
  /**
   * Printed in the order given; nothing here sorts them.
   */
  tasks: readonly ReportedTask[];
  /** One without data leaves its place empty. */
  photos: readonly ReportPhoto[];
}

export interface ChecklistReportData {
  checklist: ReportedChecklist;
  /** Of a result. */
  completionDate: string;
  company: ReportCompany;
  place: ReportPlace | null;
  areas: readonly ReportedArea[];
  /** Prints the areas' notes and photos. */
  showNotesImages: boolean;
}

/** Lengths in millimetres, font sizes in points. */
export const pdfDefaults = {
  ...shared,
  checklistTopPadding: 13,
  checklistListAreaFontSize: 10.5,
  checklistListTaskFontSize: 10,
  checklistNewLinePoint: 185,
  lineStep: shared.baseStep + shared.linePadding,
  task_x: 21,
  notes_x: 29,
  photoBox: 56,
  photoGap: 5,
  completedColor: '2C5E96',
} as const;

const { pageHeader_x: left, pageHeader_width, lineWidth, baseStep, lineStep } = pdfDefaults;
const taskStyle = { size: pdfDefaults.checklistListTaskFontSize };

/** A checklist with the tasks of its areas, and for a result how far each has come. */
export function layOutChecklist(font: FontMeasure, report: ChecklistReportData): ReportPages {
  const { checklist, company, place } = report;
  const pages = newReport(font, company.companyName);
  const tablesEnd = createHeader(pages, {
    company,
    place,
    name: checklist.checklistName,
    tableTitle: 'Checklist',
    rows: checklistInfoRows(checklist, report.completionDate),
  });
  const top = tablesEnd + pdfDefaults.tablesBottomPadding + pdfDefaults.checklistTopPadding;
  const at = new RunningHeight(pages, bodyLimits, top);
  // An area without tasks is left out whole, even if it has notes or photos.
  for (const area of report.areas) if (area.tasks.length) createArea(at, area, report);
  return pages;
}

/**
 * The flag may come as text or number: "1" and 1 count as a result, while "0", null and undefined
 * do not.
 */
export const isResult = ({ isResults }: Pick<ShownChecklist, 'isResults'>) => Number(isResults) === 1;

function checklistInfoRows(checklist: ReportedChecklist, completionDate: string): InfoRow[] {
  const { firstName, lastName, ticketNumber, categoryName, completedTasks, numTasks } = checklist;
  const category = { label: 'Category', values: [categoryName] };
  if (!isResult(checklist)) {
    // In progress, the first three labels stay with nothing beside them; the category is still
    // filled in.
    return [...['Completed', 'Employee', 'Ticket'].map((label) => ({ label, values: [] })), category];
  }
  // The stored value is a fraction: "0.3333" becomes 33.33 and prints as 33%.
  const percent = Math.round(Number(checklist.percentTasksCompleted) * 100);
  return [
    { label: 'Completed', values: [completionDate] },
    { label: 'Employee', values: [[firstName, lastName].filter(Boolean).join(' ')] },
    { label: 'Ticket', values: [ticketNumber] },
    category,
    { label: '', values: [`${completedTasks} of ${numTasks}  ${percent}%`] },
  ];
}

function createArea(at: RunningHeight, area: ReportedArea, report: ChecklistReportData): void {
  const { pages } = at;
  const isDoneShown = isResult(report.checklist);
  const style = { size: pdfDefaults.checklistListAreaFontSize, weight: 'bold' } as const;
  // The total is the number of tasks listed here, while the done count comes from the area's
  // record: "1 of 2". An empty count makes the name's width below larger.
  const count = isDoneShown ? `${area.completedTasks} of ${area.tasks.length}` : '';
  // Must come before the count is drawn, so that the count and the first line of the name start on
  // the same page.
  at.breakPage();
  pages.textWithin(count, [left, pageHeader_width], at.y + 0.5, style, 'right');
  // The name wraps before it reaches the count, which is set against the right edge on the same
  // height.
  const width = pageHeader_width - pages.widthOf(count, style) - pdfDefaults.linePadding;
  writeParagraph(at, area.customName || area.originalName, { x: left, width, style, gap: baseStep });
  pages.line(left, at.y, rightMargin - 2, at.y, { lineWidth });
  at.y += lineStep;

  for (const { taskDesc, isDone } of area.tasks) {
    // writeLines checks for a page break only before its text, so without this check the circle
    // could stay at the foot of one page and its task start on the next.
    at.breakPage();
    createCircle(at, isDoneShown && Number(isDone) === 1);
    writeLines(at, taskDesc, pdfDefaults.task_x);
    at.y += baseStep;
  }
  // Also skips the extra gap at the end, so areas follow each other more closely without notes and
  // photos.
  if (!report.showNotesImages) return;
  writeLines(at, area.notes, pdfDefaults.notes_x);
  createPhotos(at, area.photos);
  at.y += baseStep;
}

/** With a tick for what is done. */
function createCircle({ pages, y }: RunningHeight, isDone: boolean): void {
  const { completedColor: color } = pdfDefaults;
  // Centred at 16 with radius 2, the circle ends at 18 and leaves 3 mm before the task text at 21.
  pages.circle(16, y, 2, { lineWidth, lineColor: color, fill: isDone ? color : undefined });
  if (!isDone) return;
  const white = { lineWidth: 0.45, lineColor: 'FFFFFF' };
  // Two strokes make the tick: down to its low point at y + 0.8, then up to the right. They are
  // drawn after the filled circle, which would otherwise cover them.
  pages.line(15, y + 0.1, 15.7, y + 0.8, white);
  pages.line(15.7, y + 0.8, 17.1, y - 0.7, white);
}

/** Up to the same right edge, level with the circles. */
function writeLines(at: RunningHeight, text: string | null, x: number): void {
  // The right edge is 21 + 185 = 206 for any x, so tasks get a width of 185 and notes, which start
  // at 29, get 177.
  const width = pdfDefaults.task_x + pdfDefaults.checklistNewLinePoint - x;
  for (const line of at.pages.wrap(text, width, taskStyle)) {
    at.breakPage();
    at.pages.text(line, x, at.y + 1, taskStyle);
    at.y += lineStep;
  }
}

function createPhotos(at: RunningHeight, photos: readonly ReportPhoto[]): void {
  if (!photos.length) return;
  const { notes_x, photoBox: box, photoGap: gap } = pdfDefaults;
  drawPhotos(at, photos, { left: notes_x, box, gap, rowStep: box + gap + lineStep });
  // Leaves 56 + 5 + 10 = 71 mm after drawPhotos for what follows. Without photos the early return
  // adds no space.
  at.y += box + gap + 10;
}
