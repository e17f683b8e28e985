/*
 * Drives `loadDay` with a faked context through a change of selection, a sync that brings new data
 * and a sync whose read fails. `tasks` stands for the server's data, and the text that is read
 * names the selection, so each expectation shows which selection was read and when.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AppEvents } from '@/common/Utils/appEvents';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';
import { loadDay } from './loadDay';

it('a sync has the day on show read again, for whoever is selected', async () => {
  const context = {
    refreshToday: () => undefined,
    whenReady: async () => undefined,
    ready: signal(true),
    selectedDate: signal(new Date(2030, 5, 11)),
    selection: signal('own'),
  };
  TestBed.configureTestingModule({ providers: [{ provide: SchedulesContext, useValue: context }] });
  // Without a number the read below throws.
  let tasks: number | undefined = 1;
  const day = TestBed.runInInjectionContext(() =>
    loadDay(async () => {
      if (!tasks) throw new Error('The server does not answer');
      return `${context.selection()}: ${tasks}`;
    }),
  );
  // "own" has to be seen first, because `loadDay` ignores a value that has none before it.
  TestBed.tick();
  context.selection.set('unassigned');
  TestBed.tick();
  await vi.waitFor(() => expect(day.value()).toBe('unassigned: 1'));

  tasks = 2;
  TestBed.inject(AppEvents).emit('syncComplete');
  await vi.waitFor(() => expect(day.value()).toBe('unassigned: 2'));

  // A failed read after a sync leaves the old rows and the state as they were.
  tasks = undefined;
  TestBed.inject(AppEvents).emit('syncComplete');
  await vi.waitFor(() => expect(day.busy()).toBe(false));
  expect([day.value(), day.state()]).toEqual(['unassigned: 2', 'filled']);
});
