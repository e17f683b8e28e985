/*
 * Checks on both list components what makes them read their rows again: a finished sync, and a
 * return to the app once a new work day has begun. `open` signs in, restores a search and waits
 * for the first rows. The tests then change what the kind answers, send an app event and look at
 * the page or at the calls made.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sent, startApp, tokenFor } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { AppEvents } from '@/common/Utils/appEvents';
import { GroupedTaskList } from './groupedTaskList';
import { PagedTaskList } from './pagedTaskList';
import { SavedList } from './savedList';
import { TaskListKind, type PageQuery } from './taskListKind';

/** Tickets as the server has them, without a menu. */
function kindOf(names: () => string[]) {
  const none = async () => [];
  const find = (text: string) =>
    names()
      .filter((name) => name.includes(text))
      .map((name) => ({ id: name, name, status: 'Open' }));
  return {
    listType: 'ticket',
    menu: { label: 'Category', displayKey: 'categoryDisplay', param: 'category', choices: none },
    searchKeys: ['name'],
    textsOf: () => ({}),
    getPage: async ({ searchValue }: PageQuery) => find(searchValue),
    getGroup: async () => find(''),
    getDatePref: none,
    getAll: none,
    getHeaders: none,
  };
}

const lists = [
  ['paged', PagedTaskList],
  ['grouped', GroupedTaskList],
] as const;

async function open(list: Type<unknown>, names: () => string[]) {
  TestBed.configureTestingModule({
    providers: [
      { provide: TaskListKind, useValue: kindOf(names) },
      { provide: MemberFrame, useValue: { fill: () => undefined } },
    ],
  });
  // Seven days in seconds, well over the 29 hours by which a test below moves the clock.
  const { http } = await startApp({ token: tokenFor(7 * 24 * 3600) });
  TestBed.inject(SavedList).save({ listType: 'ticket', filters: { searchValue: 'Lobby' } });
  const page = TestBed.createComponent(list).nativeElement as HTMLElement;
  const shows = (name: string) =>
    vi.waitFor(() => expect(page.textContent).toContain(name), { timeout: 10_000 });
  await shows('Lobby');
  return { http, page, shows, events: TestBed.inject(AppEvents) };
}

it.each(lists)('a sync has the %s list read again, and leaves its search alone', async (_, list) => {
  let names = ['Lobby', 'Office'];
  const { page, shows, events } = await open(list, () => names);

  names = ['Lobby Floor', 'Office'];
  events.emit('syncComplete');
  TestBed.tick();
  // Without its rows the list would jump to its top.
  expect(page.textContent).toContain('Lobby');
  await shows('Lobby Floor');
  expect(page.textContent).not.toContain('Office');
});

it.each(lists)('the %s list is read again when the phone is opened on another work day', async (_, list) => {
  // Only Date is faked, because the pause in `look` needs a real setTimeout. The start is 11:00 on
  // 11 June in Los Angeles.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-06-11T18:00Z') });
  onTestFinished(() => void vi.useRealTimers());
  const read = vi.fn(() => ['Lobby']);
  const { http, page, shows, events } = await open(list, read);
  (await sent(http, '/getUserPrefs')).flush('{"data":{"phpTimeZone":"America/Los_Angeles"}}');
  (await sent(http, '/getWorkday')).flush('{"data":"04:00:00"}');
  const look = async (moment: string) => {
    vi.setSystemTime(new Date(moment));
    // Forgets the calls but keeps the behaviour, so a read that was told to throw still throws.
    read.mockClear();
    events.emit('appResumed');
    await new Promise((resolve) => setTimeout(resolve, 20));
    return read.mock.calls.length > 0;
  };
  // This is 03:59 in Los Angeles, a minute before the work day of 12 June starts at 04:00, so 11
  // June still counts.
  expect(await look('2030-06-12T10:59Z')).toBe(false);

  // Right after it wakes, a phone may have no connection yet.
  read.mockImplementation(() => {
    throw new Error('No connection');
  });
  // At 04:00 the new work day begins and a read is tried. It fails, and the old rows have to stay.
  expect(await look('2030-06-12T11:00Z')).toBe(true);
  expect(page.textContent).toContain('Lobby');
  read.mockReturnValue(['Lobby Floor']);
  // A minute later the work day is the same, but the failed read must not count as done.
  expect(await look('2030-06-12T11:01Z')).toBe(true);
  await shows('Lobby Floor');
  // At 16:00 the work day has been read already, so nothing is asked for.
  expect(await look('2030-06-12T23:00Z')).toBe(false);
});
