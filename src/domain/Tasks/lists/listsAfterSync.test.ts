import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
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
    // Takes no account of the search, unlike `getPage`, so 'Office' stays off the grouped list
    // only if its view filters the rows.
    getGroup: async () => find(''),
    getDatePref: none,
    getAll: none,
    getHeaders: none,
  };
}

it.each([
  ['paged', PagedTaskList],
  ['grouped', GroupedTaskList],
])('a sync has the %s list read again, and leaves its search alone', async (_, list) => {
  let names = ['Lobby', 'Office'];
  TestBed.configureTestingModule({
    providers: [
      { provide: TaskListKind, useValue: kindOf(() => names) },
      { provide: MemberFrame, useValue: { fill: () => undefined } },
    ],
  });
  await startApp();
  // Has to be saved before the component is created, as the list starts from it.
  TestBed.inject(SavedList).save({ listType: 'ticket', filters: { searchValue: 'Lobby' } });
  const page = TestBed.createComponent<unknown>(list).nativeElement as HTMLElement;
  const shows = (name: string) =>
    vi.waitFor(() => expect(page.textContent).toContain(name), { timeout: 10_000 });
  await shows('Lobby');

  // 'Lobby Floor' still matches the search for 'Lobby', and 'Office' still does not.
  names = ['Lobby Floor', 'Office'];
  TestBed.inject(AppEvents).emit('syncComplete');
  // Renders before an awaited read can have answered, so a list that dropped its rows at the event
  // would fail here.
  TestBed.tick();
  // Without its rows the list would jump to its top.
  expect(page.textContent).toContain('Lobby');
  await shows('Lobby Floor');
  expect(page.textContent).not.toContain('Office');
});
