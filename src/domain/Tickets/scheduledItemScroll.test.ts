/*
 * Lays out five rows 50 pixels apart in a detached list, lets the service schedule a scroll, runs
 * the render and reads the offset back.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { historyScrollLocationConst } from '@/wiring/storageKeys';
import { ScheduledItemScroll } from './scheduledItemScroll';

const items = [
  { status: 'Completed', scheduledDate: '2030-07-01T00:00:00.000Z' },
  { status: 'Open', scheduledDate: '2030-07-08T00:00:00.000Z' },
  { status: 'Skipped', scheduledDate: '2030/07/14 00:00:00' },
  { status: 'Open', scheduledDate: '2030-07-15T00:00:00.000Z' },
  { status: 'Open', scheduledDate: null },
] as const;

afterEach(() => vi.useRealTimers());

it('scrolls to the first open item, to the last before today, or once to where its own list was left', () => {
  // Today starts at midnight UTC of the 15th, so the item of the 15th isn't before it. The last
  // one that is has index 2, hence 2 * 50 = 100 below.
  vi.setSystemTime('2030-07-15T23:00:00Z');
  const scroll = TestBed.inject(ScheduledItemScroll);
  const topAfter = (act: (area: HTMLElement) => void) => {
    const area = document.createElement('ul');
    for (const index of items.keys()) {
      const item = area.appendChild(document.createElement('li'));
      item.getBoundingClientRect = () => ({ top: index * 50 }) as DOMRect;
    }
    act(area);
    // The service sets scrollTop only after the next render; without this tick it would still read
    // 0.
    TestBed.tick();
    return area.scrollTop;
  };
  const newest = () => topAfter((area) => scroll.scrollToNewest(area, items, '7'));
  const leave = (id: number) =>
    TestBed.inject(LocalStorageService).set(historyScrollLocationConst, { id, scrollLocation: 33 });

  expect(topAfter((area) => scroll.scrollToOldest(area, items))).toBe(50);
  leave(8);
  expect(newest()).toBe(100);
  leave(7);
  // The stored number 7 matches the text '7'. The first call takes the place out of storage, so
  // the second falls back to 100.
  expect([newest(), newest()]).toEqual([33, 100]);
});
