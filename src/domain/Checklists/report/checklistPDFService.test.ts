/*
 * Tests the checklist's PDF report from both of its sources: the reads of a signed-in user, and a
 * review that brings its data along. Each test starts the app with `replies`, which are keyed by
 * the end of a request's address. Most then read the finished PDF back for its texts and number of
 * pictures, and the recorded requests show what was not asked for or sent.
 */
import { TestBed } from '@angular/core/testing';
import { failing, picture, readPdf, startReportApp } from '@/domain/Reports/testing/reportApp';
import { shownDialog } from '@/testing/dialogs';
import { ChecklistPDFService } from './checklistPDFService';
import type { ChecklistReviewCache, ChecklistToReport } from './checklistReportReader';

/**
 * The slash in the ticket number is there for the file name, where it has to become a hyphen:
 * "10/04" gives `Checklist_10-04.pdf`.
 */
const checklist = {
  id: '5',
  checklistName: 'Evening round',
  ticketNumber: '10/04',
  isResults: '1',
  customerId: '12',
  customerBuildingId: '13',
  displayDate: '2026-12-26T00:00:00.000Z',
  completedTasks: '1',
  numTasks: '2',
  percentTasksCompleted: '0.5',
} as ChecklistToReport;
const company = { companyName: 'Brightside', companyLogo: 'logo.png', inspectionsDatePref: 'd' };
const areas = [{ id: '1', originalName: 'Lobby', completedTasks: '1', notes: 'Don’t lock up' }];
/**
 * Given in the wrong order, with 10 before 9. Doors must come first, which a comparison as text
 * would get wrong, since "10" sorts before "9".
 */
const tasks = [
  { id: '8', checklistAreasToChecklistId: '1', taskDesc: 'Mats', printOrder: '10', isDone: '1' },
  { id: '9', checklistAreasToChecklistId: '1', taskDesc: 'Doors', printOrder: '9', isDone: '0' },
];
/**
 * The reference decides what `getImageWithKey.php` replies: nothing for `lost`, a picture for
 * `kept`.
 */
const images = [
  { id: '3', checklistAreaId: '1', name: 'b.jpg', reference: 'lost' },
  { id: '4', checklistAreaId: '1', name: 'a.jpg', reference: 'kept' },
];
const replies = {
  getAllTasks: tasks,
  getChecklistAreasToChecklistByChecklistId: areas,
  getImagesForChecklist: images,
  getUserInfoForReview: company,
  getCompanyInfo: { name: 'Harbor Dental', address: '100 Alder St' },
  getBuildingById: { buildingname: 'Clinic', address: '12 Main Street' },
  getOtherDatePreference: { dateFormat_invoice: 'd' },
  'getImage.php': picture,
  'getImageWithKey.php': (body: unknown) => (String(body).includes('lost') ? '' : picture('getDimensions')),
};
const words = ['26/12/2026', 'Lobby', 'Doors', 'Mats', 'Don\u0092t lock up'];

// `void` matters: Vitest runs a function returned from `beforeEach` as a cleanup, and a spy is a
// function.
beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => undefined));

it('makes the report with its notes and photos, as an attachment', async () => {
  await startReportApp(replies);
  const service = TestBed.inject(ChecklistPDFService);
  const file = await service.generatePDFForEmail('5', { ...checklist, showNotesImages: true });
  const { texts, pictures } = await readPdf(file);
  expect(file.name).toBe('Checklist_10-04.pdf');
  expect(texts.filter((text) => words.includes(text))).toEqual(words);
  expect(texts).toEqual(expect.arrayContaining(['Harbor Dental', 'Clinic', '12 Main Street', 'Page 1 of 1']));
  // Both photos are had from `getImage.php` and add two to the one picture of a report without
  // photos.
  expect(pictures).toBe(3);
});

it('reads no photos that aren’t wanted, and takes the customer’s address without a building', async () => {
  const requests = await startReportApp(replies);
  // `showNotesImages` is left out, so the note must be missing as well as the photos.
  const { id, blob } = await TestBed.inject(ChecklistPDFService).openPDF(
    { ...checklist, customerBuildingId: null },
    '',
  );
  const { texts, pictures } = await readPdf(blob);
  expect([id, pictures]).toEqual(['5', 1]);
  expect(texts).toContain('100 Alder St');
  expect(texts).not.toContain('Don\u0092t lock up');
  expect(requests.filter(({ url }) => url.endsWith('getImagesForChecklist'))).toEqual([]);
});

/**
 * The date comes as month, day and short year here, and must still print as 26/12/2026.
 */
const review = {
  checklistData: { ...checklist, displayDate: '12-26-26' },
  userData: company,
  buildingData: null,
  taskData: tasks,
  areaData: areas,
  notesAndImg: 1,
  checklistImages: images,
} as unknown as ChecklistReviewCache;

it('makes the same report from a review, without a token', async () => {
  // Keeps the test from opening a window; null is also what a browser returns for a blocked one.
  vi.spyOn(window, 'open').mockReturnValue(null);
  const requests = await startReportApp(replies);
  const { blob } = await TestBed.inject(ChecklistPDFService).openPDFFromReview(review);
  const { texts, pictures } = await readPdf(blob);
  expect(texts.filter((text) => words.includes(text))).toEqual(words);
  // One fewer than for the signed-in user, as the empty reply for `lost` drops that photo without
  // failing the report.
  expect(pictures).toBe(2);
  expect(requests.map(({ body }) => String(body)).filter((body) => /"token":"/.test(body))).toEqual([]);
});

it.each(['openPDF', 'openPDFFromReview'] as const)('%s says so when a photo can’t be had', async (open) => {
  const page = failing('photo', 500);
  // Both pages fail, since the two ways to make the report read their photos from different ones.
  await startReportApp({ ...replies, 'getImage.php': page, 'getImageWithKey.php': page });
  const service = TestBed.inject(ChecklistPDFService);
  const made =
    open === 'openPDF'
      ? service.openPDF({ ...checklist, showNotesImages: true }, '')
      : service.openPDFFromReview(review);
  // Unlike an empty reply, a failed request stops the report. The caller gets the error with its
  // status, and the user gets a dialog.
  await expect(made).rejects.toMatchObject({ status: 500 });
  await shownDialog('Failed to generate Images for PDF');
});
