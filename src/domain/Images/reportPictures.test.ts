/*
 * Runs `ofItems` on 40 items and records how many fetches overlap.
 */
import { TestBed } from '@angular/core/testing';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { ImageService } from './imageService';
import { ReportPictures } from './reportPictures';

it('fetches the photos of a report a few at a time, so that a weak signal brings them all', async () => {
  let running = 0;
  let most = 0;
  const getImageData = async (id: string) => {
    // The count rises before the wait and falls after it, so `most` ends as the highest overlap.
    most = Math.max(most, ++running);
    // Lets other fetches start before this one ends. Without it, each would finish at once and
    // `most` would stay 1 with no limit at all.
    await new Promise((resolve) => setTimeout(resolve));
    running--;
    return [{ imageName: `${id}.jpg`, data: 'data:' }];
  };
  TestBed.overrideProvider(ImageService, { useValue: { getImageData } });
  TestBed.overrideProvider(CurrentScreen, { useValue: {} });
  const items = Array.from({ length: 40 }, (_, id) => ({ id, rows: [] }));
  expect(await TestBed.inject(ReportPictures).ofItems(items)).toHaveLength(40);
  expect(most).toBeLessThan(10);
});
