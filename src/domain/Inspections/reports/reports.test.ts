/*
 * Runs both report services in a started app, with a fake server behind them, and looks for texts
 * and pictures in the bytes of the finished PDFs. A table of answers stands for the server, and a
 * timer keeps replying while the services work; each request is also noted, so tests can check
 * what was asked. Single tests change an answer to see how a lost picture, a failed request or a
 * missing inspection ends.
 */
import type { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { DeviceFiles } from '@/device/deviceFiles';
import { writeReportsHere } from '@/domain/Reports/testing/reportApp';
import type { InspectionReviewCache } from '../review/inspectionReview';
import { ReviewPageData } from '../review/reviewPageData';
import { CompletedInspectionPDFService } from './completedInspectionPDFService';
import { PerformanceReviewPDF } from './performanceReviewPDF';

const dot =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==';
/**
 * The form of a picture's answer that carries its size; without getDimensions, getImage.php gives
 * the bare string instead.
 */
const measured = JSON.stringify({ data: dot, width: 1, height: 1 });
/**
 * hasImages has to be true and the id has to match inspectToItemId below, or the photo would not
 * be drawn. The curly apostrophe in the comment is there to test how such characters are encoded.
 */
const item = {
  id: '12',
  itemDescription: 'Floor',
  comment: 'Don’t wax',
  hasImages: true,
  selectedLevelName: 'Good',
  selectedLevelColor: '00B050',
};
const completedPDFData = {
  3: { areaDescription: 'Lobby', printOrder: '1', inspects: [{ name: 'Monday', items: [item] }] },
};
const signatureData = {
  inspectionId: '5',
  inspectorName: 'Emma',
  inspectorTime: '2026-12-22T15:00:00.000Z',
  cleanerName: null,
  cleanerTime: null,
  customerName: null,
  customerTime: null,
};
const company = {
  companyName: 'Brightside',
  companyAddress: null,
  companyCity: null,
  companyState: null,
  companyZip: null,
  companyLogo: 'logo',
  inspectionsDatePref: 'dd/mm/yyyy',
};

/**
 * Keyed by the last part of the request's URL. A test may replace an entry midway, and later
 * requests then get the new answer.
 */
let answers: Record<string, (body: Record<string, unknown>) => unknown>;
let asked: string[];
let answering: ReturnType<typeof setInterval>;

beforeEach(async () => {
  vi.spyOn(window, 'open').mockReturnValue(null);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  writeReportsHere();
  const { http } = await startApp();
  // Emptied once the app has started, so it begins with the requests of the test itself.
  asked = [];
  answers = {
    'getImage.php': ({ getDimensions }) => (getDimensions ? measured : dot),
    'getImageWithKey.php': ({ reference }) => (reference === 'lost' ? 'gone' : measured),
    // The slash in the number is deliberate: it can't be part of a file name, and the tests expect
    // 2-00 there.
    getInspectionById: () => ({ id: '5', inspectionNumber: '2/00', score: '88', statusDate: '2026-12-22' }),
    getDataForCompletedInspectionPDF: () => completedPDFData,
    getUserInfoForReview: () => company,
    getCustomerBuildingForReview: () => null,
    getImagesByInspectionId: () => [{ id: '1', inspectToItemId: '12', name: '1-0' }],
    getSignatureByInspectionId: () => signatureData,
  };
  // Requests come in waves, since the pictures are asked for only after the records have arrived.
  // Answering once would leave the later ones pending and the test hanging.
  answering = setInterval(() => answerAll(http), 5);
});
// Otherwise the timer would keep running against the HTTP controller of a test that is over.
afterEach(() => clearInterval(answering));

function answerAll(http: HttpTestingController) {
  // match removes the requests it returns from the pending ones, so each is answered once.
  for (const call of http.match(() => true)) {
    const name = call.request.url.split('/').at(-1)!;
    asked.push(`${name} ${call.request.body}`);
    const answer = answers[name]?.(JSON.parse(String(call.request.body)) as Record<string, unknown>);
    // The number 500 as an answer stands for a failed request. Otherwise names ending in .php get
    // plain text and the rest get JSON wrapped in data, with null for a name that isn't in the
    // table.
    if (answer === 500) call.flush('', { status: 500, statusText: 'Failed' });
    else call.flush(name.endsWith('.php') ? String(answer) : JSON.stringify({ data: answer ?? null }));
  }
}

/**
 * Latin-1 turns each byte into exactly one character, so the binary parts of a PDF can't break the
 * search for text.
 */
const textOf = async (pdf: Blob) => Buffer.from(await pdf.arrayBuffer()).toString('latin1');
/**
 * Do is the PDF operator that paints a stored picture. Counting it gives the times pictures are
 * drawn, so a logo on two pages counts twice though it may be stored once.
 */
const picturesIn = (text: string) => text.match(/ Do$/gm)?.length ?? 0;

/**
 * Makes a new page on each call, so tests can't affect one another through it. Of the two images,
 * 'kept' gets a picture and 'lost' gets an answer that isn't one, so a single photo should appear.
 */
const page = (): ReviewPageData =>
  Object.assign(new ReviewPageData(), {
    reviewParams: { scoreHistory: 1 },
    inspectionData: { id: '5', inspectionNumber: '2/00', score: '88', reviewDate: '22/12/2026' },
    userData: { ...company, companyCityStateZip: '' },
    buildingData: { customerName: 'Harbor Dental', buildingCityStateZip: '' },
    reviewData: {
      completedPDFData,
      signatureData,
      inspectImages: ['kept', 'lost'].map((reference) => ({
        inspectToItemId: '12',
        name: reference,
        reference,
      })),
    } as unknown as InspectionReviewCache,
  });

it('makes the report of an inspection from a review, again and again, and opens it on the phone', async () => {
  const { inspectionData, userData, buildingData, reviewData } = page() as Required<ReviewPageData>;
  const data = { ...reviewData, inspectionData, userData, buildingData, notesAndImg: 7 };
  const service = TestBed.inject(CompletedInspectionPDFService);
  const progress: number[] = [];
  const { id } = await service.openPDFFromInspectionReview(data, (done) => progress.push(done));
  // The second run uses the same data object, which shows that the first hasn't spoiled it; the
  // checks below look at this second file.
  const { blob } = await service.openPDFFromInspectionReview(data);

  const text = await textOf(blob);
  for (const line of ['Don\u0092t wax', 'Emma', '22/12/2026', 'Page 2 of 2'])
    expect(text).toContain(`(${line})`);
  // The logo on both pages, and the photo that was found.
  expect([id, picturesIn(text)]).toEqual(['5', 3]);
  expect(progress).toEqual([0.35, 0.7, expect.closeTo(0.85), 1]);
  expect(asked.find((call) => call.startsWith('getImage.php'))).toContain('"skipToken":true,"token":null');
  const stored = TestBed.inject(DeviceFiles).readBytes(
    { area: 'cache', name: 'PDFs' },
    'Completed_Inspection_2-00.pdf',
  );
  expect((await stored).size).toBe(blob.size);
  await service.deletePDFFromDevice();
  expect(await TestBed.inject(DeviceFiles).list({ area: 'cache', name: 'PDFs' })).toEqual([]);
});

it("asks for the logo as nobody's user on the page that a customer opens", async () => {
  vi.spyOn(TestBed.inject(CurrentScreen), 'isPublic').mockReturnValue(true);
  await TestBed.inject(PerformanceReviewPDF).createPDF(page(), false);
  // The whole list is compared: everything else is already on the page, so the logo is the one
  // request.
  expect(asked).toEqual([expect.stringContaining('"userId":"","itemId":""')]);
});

it('makes the same report from the server, as an attachment', async () => {
  const service = TestBed.inject(CompletedInspectionPDFService);
  const data = { notesAndImg: 3, inspectionNumber: '2/00' };
  const file = await service.generatePDFForEmail('5', data);
  const text = await textOf(file);
  expect(text).toContain('(Page 1 of 1)');
  expect(text).toContain('(22/12/2026)');
  // The data now contains the id, so the service writes it into the object it was given. The two
  // pictures are the logo on the only page and the photo.
  expect([file.name, data, picturesIn(text)]).toEqual(['2-00.pdf', { ...data, id: '5' }, 2]);
  expect(asked.some((call) => call.startsWith('getSignature'))).toBe(false);
});

it('makes reports without a logo that is lost, but none while a picture can’t be had or the inspection is gone', async () => {
  const service = TestBed.inject(CompletedInspectionPDFService);
  const reviews = TestBed.inject(PerformanceReviewPDF);
  answers['getImage.php'] = () => '';
  expect(picturesIn(await textOf((await reviews.createPDF(page(), false)).blob))).toBe(0);
  // Unlike a lost logo, a failed request must stop the report, and its HTTP status has to reach
  // the caller.
  answers['getImage.php'] = () => 500;
  await expect(service.openPDFFromInspectionList('5', 0, '')).rejects.toMatchObject({ status: 500 });
  await expect(reviews.createPDF(page(), false)).rejects.toMatchObject({ status: 500 });
  // Now only signature pictures fail, while the logo is served again. The 4 asks for signatures,
  // so the rejection has to come from them.
  answers['getImage.php'] = ({ isSignature }) => (isSignature ? 500 : dot);
  await expect(service.openPDFFromInspectionList('5', 4, '')).rejects.toMatchObject({ status: 500 });
  // The other requests still succeed, so this error comes from the reader's own check and not from
  // HTTP.
  answers['getInspectionById'] = () => null;
  await expect(service.openPDFFromInspectionList('5', 0, '')).rejects.toThrow('No inspection 5');
});

it('saves a performance review, or has it printed', async () => {
  const reports = TestBed.inject(PerformanceReviewPDF);
  const text = await textOf((await reports.createPDF(page(), false)).blob);
  expect(text).toContain('(Harbor Dental)');
  expect(text).toContain('(Score History)');
  expect(text).not.toContain('/Print');
  // The print dialog is requested from within the PDF itself, by an action named Print, which is
  // why the bytes show whether printing was asked for.
  expect(await textOf((await reports.createPDF(page(), true)).blob)).toContain('/Print');
  expect(await TestBed.inject(DeviceFiles).list({ area: 'cache', name: 'PDFs' })).toEqual([
    'Performance_Review_2-00.pdf',
  ]);
});
