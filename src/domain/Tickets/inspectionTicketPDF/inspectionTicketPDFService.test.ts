/*
 * Has the service build the sheet from canned server replies and reads the finished PDF back, to
 * check its words, pages and pictures. The cases about pictures replace just the reply that serves
 * images with one that fails. The last test covers the upload, which needs no build before it.
 */
import { TestBed } from '@angular/core/testing';
import { failing, picture, readPdf, startReportApp } from '@/domain/Reports/testing/reportApp';
import { INSPECTION_TICKET_PDF } from '../ticketPrintService';

const item = { itemDescription: 'Floor', ratingName: 'Poor', color: 'C0392B', comment: null };
/**
 * Areas and items are listed out of their print order on purpose. The orders are texts, and as
 * texts "10" would come before "9", so the page shows whether they are compared as numbers.
 */
const replies = {
  getTicket: {
    id: '709',
    ticketNumber: '1009',
    name: 'Walk-through',
    description: 'Don’t use <b>bleach</b>.<br>Thanks',
    category: 'Inspection',
  },
  getTicketWorkday: null,
  getUserInfoForReview: { companyName: 'Brightside', companyCity: 'Portland', companyLogo: 'logo.png' },
  getCustomerBuildingForReview: null,
  getOtherDatePreference: { dateFormat_invoice: 'd' },
  getUserPrefs: { phpTimeZone: 'UTC' },
  getAssignedEmployees: [{ displayName: 'Ana Torres' }],
  getAreasForInspectionTicket: [
    { id: '2', printOrder: '10', areadesc: 'Restrooms' },
    { id: '1', printOrder: '9', areadesc: 'Entrance' },
  ],
  getDeficientInspectsByInspectionId: [
    { id: '5', inspectionAreaId: '1', name: 'Entrance 1' },
    { id: '6', inspectionAreaId: '2', name: 'Restroom 1' },
  ],
  getDeficientItemsByInspectionId: [
    { ...item, id: '8', inspectId: '6', printOrder: '1' },
    { ...item, id: '9', inspectId: '5', printOrder: '2', comment: 'Wet (again)' },
    { ...item, id: '10', inspectId: '5', printOrder: '1', itemDescription: 'Glass' },
  ],
  getImagesForDeficientItems: [{ id: '3', name: 'a.jpg', inspectToItemId: '9' }],
  'getImage.php': picture,
};

// A photo that isn't on the phone is fetched.
beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => undefined));

it('draws the cover, and what was found wanting in its order', async () => {
  await startReportApp(replies);
  const { id, blob } = await TestBed.inject(INSPECTION_TICKET_PDF).openPDF('709', '2', false);
  const { texts, pages, pictures } = await readPdf(blob);
  // Two pages are the cover and the findings; two pictures are the logo and the one photo, which
  // belongs to item 9.
  expect([id, pages, pictures]).toEqual(['709', 2, 2]);
  // The text that numbers the second page is the first one read from it, so it marks where the
  // cover's words end.
  const wordsOfPage = [
    texts.slice(0, texts.indexOf('Page 2 of 2')),
    texts.slice(texts.indexOf('Page 2 of 2')),
  ];
  // The curly apostrophe is read back as the code 0x92, its place in the Windows-1252 character
  // set. The bold tags leave no trace, and the line break splits the notes in two.
  expect(wordsOfPage[0]).toEqual([
    'Brightside',
    'Page 1 of 2',
    '1009',
    'Brightside',
    'Portland,',
    'Ticket',
    'Category',
    'Inspection',
    'Assigned',
    'Ana Torres',
    'Walk-through',
    'Don\u0092t use bleach.',
    'Thanks',
    'Date:',
    'Signature:',
    'Brightside',
  ]);
  // The entrance, with order 9, precedes the restrooms with 10, and within it the glass (1)
  // precedes the floor (2).
  expect(wordsOfPage[1]).toEqual([
    'Page 2 of 2',
    '1009',
    'Entrance',
    'Entrance 1',
    'Glass',
    'Poor',
    'Floor',
    'Poor',
    'Wet (again)',
    'Restrooms',
    'Restroom 1',
    'Floor',
    'Poor',
  ]);
});

// A single failure, with status 500 or with no reply, costs no picture. A 404 means that the
// picture is gone for good, and the sheet is made without it.
it.each([
  ['both pictures when the photo fails once', failing('photo', 500, 1), 2],
  ['both pictures when the logo gets no reply once', failing('logo', 0, 1), 2],
  ['the logo alone when the server has lost the photo', failing('photo', 404), 1],
  ['the photo alone when the server has lost the logo', failing('logo', 404), 1],
])('has %s', async (_, page, found) => {
  await startReportApp({ ...replies, 'getImage.php': page });
  const { blob } = await TestBed.inject(INSPECTION_TICKET_PDF).openPDF('709', '2', false);
  expect((await readPdf(blob)).pictures).toBe(found);
});

// A picture that keeps failing with 500 may still exist, so the build rejects with that status
// instead of giving a sheet that lacks it.
it.each(['photo', 'logo'] as const)('isn’t made while its %s can’t be had', async (what) => {
  await startReportApp({ ...replies, 'getImage.php': failing(what, 500) });
  const made = TestBed.inject(INSPECTION_TICKET_PDF).openPDF('709', '2', false);
  await expect(made).rejects.toMatchObject({ status: 500 });
});

it('uploads a sheet for the site’s bulk print', async () => {
  const requests = await startReportApp({ 'uploadPrint.php': 'true' });
  await TestBed.inject(INSPECTION_TICKET_PDF).uploadToServer({ id: '709', blob: new Blob(['%PDF']) });
  // The file's field is named after the signed-in user, 7 here, and the ticket.
  const names = [...(requests.at(-1)!.body as FormData).keys()];
  expect(names).toEqual(['token', 'userId', 'id', 'upload_ticket_7_709']);
});
