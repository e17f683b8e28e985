/*
 * Records the order in which bulk printing builds, opens and uploads, using a fake PDF builder and
 * a fake `window.open`. Each case pairs the tickets with the steps expected.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { siteroot } from '@/wiring/settings';
import type { InspectionTicketPdf } from './inspectionTicketPDF/inspectionTicketPDFService';
import { INSPECTION_TICKET_PDF, TicketPrintService } from './ticketPrintService';

const inspected = (id: string) => ({ id, moduleName: 'Inspections', inspectionId: '9' });
const carpet = { id: '2', moduleName: 'Carpet' };

afterEach(() => vi.restoreAllMocks());

// A lone ticket is opened directly. In a mixed batch the other tickets go to the print page, and
// uploads start only after the last build. When a build fails, ticket 3 isn't built, nothing is
// uploaded, and the call still resolves.
it.each([
  [[inspected('1')], ['open 1']],
  [[carpet], ['page ?module=Carpet&id=2&isTemplate=false']],
  [
    [inspected('1'), carpet, inspected('3')],
    ['build 1', 'page ', 'build 3', 'upload 1', 'upload 3'],
  ],
  [
    [inspected('1'), inspected('broken'), inspected('3')],
    ['build 1', 'page ', 'build broken'],
  ],
])('prints %j', async (tickets, expected) => {
  const steps: string[] = [];
  const builder: InspectionTicketPdf = {
    async openPDF(id, _inspectionId, print) {
      steps.push(`${print ? 'open' : 'build'} ${id}`);
      if (id === 'broken') throw new Error('A read failed');
      return { id, blob: new Blob() };
    },
    uploadToServer: async ({ id }) => steps.push(`upload ${id}`),
  };
  vi.spyOn(window, 'open').mockImplementation((url) => {
    // Shortens the print page's address to 'page ', leaving just the query, if there is one, to
    // compare.
    steps.push(String(url).replace(`${siteroot}/tickets/ticketPrint.php`, 'page '));
    return null;
  });
  // Must precede the start of the app, since providers can't be overridden once the injector
  // exists.
  TestBed.overrideProvider(INSPECTION_TICKET_PDF, { useValue: builder });
  await startApp();
  await TestBed.inject(TicketPrintService).bulkPrint(tickets);
  expect(steps).toEqual(expected);
});
