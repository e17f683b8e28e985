/*
 * Loads a ticket's timeline with canned replies in place of the server. One case holds the photo
 * requests back to look at the lists in between, the other lets them fail. Neither starts the
 * first load itself: that comes with the creation of the timeline.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { picture, startReportApp } from '@/domain/Reports/testing/reportApp';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { mobileAppConst } from '@/wiring/storageKeys';
import { TicketScreenState } from './ticketScreenState';
import { TicketTimeline } from './ticketTimeline';

const date = '2026/12/28 17:00:00';

/** On the web site, which keeps no copies. */
async function openTicket(replies: Record<string, unknown>) {
  // The timeline reads only the ticket signal of the screen state, so the value provided here
  // holds nothing else.
  TestBed.configureTestingModule({
    providers: [
      TicketTimeline,
      ListTranslations,
      { provide: TicketScreenState, useValue: { ticket: signal({ id: '701' }) } },
    ],
  });
  const requests = await startReportApp(replies);
  TestBed.inject(LocalStorageService).set(mobileAppConst, 'N');
  return { timeline: TestBed.inject(TicketTimeline), requests };
}

it('shows the notes before the photos have come, and takes no photo away while it is read again', async () => {
  // Resolvers of the photo requests under way. splice(0) empties the array on release, so a later
  // length counts only new requests.
  const arrivals: (() => void)[] = [];
  const letPhotosCome = () => arrivals.splice(0).forEach((arrive) => arrive());
  const { timeline } = await openTicket({
    getTicketHistory: [
      { id: '1', type: 'comment', date, comment: 'Key 12' },
      { id: '2', type: 'images added', date },
    ],
    getImagesForTicket: ['1-0', '1-1'].map((name) => ({ id: `9${name}`, ticketHistoryId: '2', name })),
    'getImage.php': (body: unknown) =>
      new Promise<void>((arrive) => arrivals.push(arrive)).then(() => picture(body)),
  });
  const { entries, notes, images } = timeline;
  const photos = () => images().flatMap((entry) => entry.images?.map(({ data }) => !!data));

  // One note is listed while both photo requests are still pending, so the text does not wait for
  // the pictures.
  await vi.waitFor(() => expect([notes().length, arrivals.length]).toEqual([1, 2]));
  expect(photos()).toEqual([false, false]);
  letPhotosCome();
  await vi.waitFor(() => expect(photos()).toEqual([true, true]));

  const again = entries.readAgain();
  // Both photos have been asked for again and are still pending; the data from the first reading
  // must stay in view meanwhile.
  await vi.waitFor(() => expect(arrivals).toHaveLength(2));
  expect(photos()).toEqual([true, true]);
  letPhotosCome();
  await again;
  expect(photos()).toEqual([true, true]);
});

it('asks a dead line for three photos, and not for those of each entry', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const ids = ['1', '2', '3', '4', '5'];
  const { timeline, requests } = await openTicket({
    getTicketHistory: ids.map((id) => ({ id, type: 'image added', date })),
    getImagesForTicket: ids.map((id) => ({ id, ticketHistoryId: id, name: `1-${id}` })),
    'getImage.php': () => Promise.reject(new HttpErrorResponse({ status: 0 })),
  });
  // The count below is final only once the load has ended. Five entries with a photo each could
  // make five requests, but after failures with status 0 it must stop at three.
  await vi.waitFor(() => expect(timeline.entries.busy()).toBe(false));
  expect(requests.filter(({ url }) => url.endsWith('getImage.php'))).toHaveLength(3);
});
