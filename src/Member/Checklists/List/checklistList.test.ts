/*
 * Checks that a sync makes the mounted list fetch again with its filters as they were. The parent,
 * the account and the checklist service are stubs, so the names on the page come from
 * getChecklistsInRange by way of the real list and row components. The name is changed between two
 * waits, which is what makes the second fetch visible.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { AppEvents } from '@/common/Utils/appEvents';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { ChecklistsCtrl } from '../checklists';
import { ChecklistListCtrl } from './checklistList';
import { defaultChecklistFilters } from './checklistListFilters';
import { ChecklistsListMainCtrl } from './checklistsListMain';
import { checklistTabs } from './checklistTabs';

it('a sync has the list read again, and leaves its search alone', async () => {
  let checklistName = 'Lobby';
  // Reads checklistName at each call, so a fetch after the sync returns the new name.
  const getChecklistsInRange = vi.fn(async (_query: object) => [{ id: '1', checklistName }]);
  const main = {
    tab: () => checklistTabs[0],
    place: {},
    filters: signal({ ...defaultChecklistFilters, searchValue: 'Lobby' }),
    ready: Promise.resolve(),
    initMenu: () => undefined,
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: ChecklistsListMainCtrl, useValue: main },
      { provide: ChecklistsCtrl, useValue: { user: {} } },
      { provide: ChecklistService, useValue: { getChecklistsInRange, asker: () => ({}) } },
    ],
  });
  await startApp();
  const page = TestBed.createComponent(ChecklistListCtrl).nativeElement as HTMLElement;
  const shows = (name: string) =>
    vi.waitFor(() => expect(page.textContent).toContain(name), { timeout: 10_000 });
  await shows('Lobby');

  checklistName = 'Lobby Floor';
  TestBed.inject(AppEvents).emit('syncComplete');
  await shows('Lobby Floor');
  // The last call is the one that followed the sync, and it must still carry the search.
  expect(getChecklistsInRange).toHaveBeenLastCalledWith(expect.objectContaining({ searchValue: 'Lobby' }));
});
