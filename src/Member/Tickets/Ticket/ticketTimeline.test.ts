import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { picture, startReportApp } from '@/domain/Reports/testing/reportApp';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { mobileAppConst } from '@/wiring/storageKeys';
import { TicketScreenState } from './ticketScreenState';
import { TicketTimeline } from './ticketTimeline';

it('shows the notes before the photos have come, and takes no photo away while it is read again', async () => {
  const date = '2026/12/28 17:00:00';
  const arrivals: (() => void)[] = [];
  const letPhotosCome = () => arrivals.splice(0).forEach((arrive) => arrive());
  const replies = {
    getTicketHistory: [
      { id: '1', type: 'comment', date, comment: 'Key 12' },
      { id: '2', type: 'images added', date },
    ],
    getImagesForTicket: ['1-0', '1-1'].map((name) => ({ id: `9${name}`, ticketHistoryId: '2', name })),
    'getImage.php': (body: unknown) =>
      new Promise<void>((arrive) => arrivals.push(arrive)).then(() => picture(body)),
  };
  TestBed.configureTestingModule({
    providers: [
      TicketTimeline,
      ListTranslations,
      { provide: TicketScreenState, useValue: { ticket: signal({ id: '701' }) } },
    ],
  });
  await startReportApp(replies);
  // The web site keeps no copies.
  TestBed.inject(LocalStorageService).set(mobileAppConst, 'N');
  const { entries, notes, images } = TestBed.inject(TicketTimeline);
  const photos = () => images().flatMap((entry) => entry.images?.map(({ data }) => !!data));

  await vi.waitFor(() => expect([notes().length, arrivals.length]).toEqual([1, 2]));
  expect(photos()).toEqual([false, false]);
  letPhotosCome();
  await vi.waitFor(() => expect(photos()).toEqual([true, true]));

  const again = entries.readAgain();
  await vi.waitFor(() => expect(arrivals).toHaveLength(2));
  expect(photos()).toEqual([true, true]);
  letPhotosCome();
  await again;
  expect(photos()).toEqual([true, true]);
});
