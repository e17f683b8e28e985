/*
 * Tests the hook that settles which screen wins when several are tapped while their code is still
 * on its way. `start` builds a router with three screens whose code is held back, and each test
 * lets it arrive in an order of its own. The real history service makes the changes, so what lies
 * behind the way back is checked along with the screen.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouterModule, UIView } from '@uirouter/angular';
import type { StateName } from '../stateName';
import { HistoryService } from '@/common/Navigation/historyService';
import { restartOvertakenChanges } from './restartOvertakenChanges';
import { screen } from './screen';

@Component({ selector: 'sv-info', template: 'info' })
class Info {}
@Component({ selector: 'sv-notes', template: 'notes' })
class Notes {}
@Component({ selector: 'sv-new-note', template: 'newNote' })
class NewNote {}

async function start() {
  const arrive: Record<string, () => void> = {};
  const states = Object.entries({ info: Info, notes: Notes, newNote: NewNote }).map(([name, component]) => {
    // Stays open until the test calls `arrive[name]()`, which stands for the end of a download.
    const code = new Promise<void>((resolve) => (arrive[name] = resolve));
    return { name, ...screen(`/${name}`, () => code.then(() => component)) };
  });
  // With `useHash` the router reads its first screen from here, and the hash outlives a test.
  location.hash = '';
  TestBed.configureTestingModule({
    imports: [UIRouterModule.forRoot({ states, useHash: true, config: restartOvertakenChanges })],
  });
  const history = TestBed.inject(HistoryService);
  const view = TestBed.createComponent(UIView);
  const shown = async () => {
    await view.whenStable();
    return (view.nativeElement as HTMLElement).textContent;
  };
  await shown();
  arrive['info']();
  await history.go('info' as StateName);
  return { arrive, history, shown };
}

// Newer code arriving first shows `newNote` straight from `info`. The older tap is then refused,
// so the way back skips `notes`.
it.each([
  { arrivals: ['notes', 'newNote'], back: 'notes' },
  { arrivals: ['newNote', 'notes'], back: 'info' },
])('shows the screen tapped last when the code arrives as $arrivals', async ({ arrivals, back }) => {
  const { arrive, history, shown } = await start();
  const changes: Record<string, Promise<unknown>> = {
    notes: history.goToNoHistory('notes' as StateName),
    newNote: history.go('newNote' as StateName),
  };
  // Each change has to settle before the next code arrives, otherwise the order wouldn't be
  // tested.
  for (const name of arrivals) {
    arrive[name]();
    await changes[name];
  }
  expect(await shown()).toBe('newNote');
  await history.goBack();
  expect(await shown()).toBe(back);
});

it('stays when the user thinks better of it before the code arrives', async () => {
  const { arrive, history, shown } = await start();
  const leaving = history.go('notes' as StateName);
  await history.stay();
  arrive['notes']();
  expect(await leaving).toBe(false);
  expect(await shown()).toBe('info');
  expect(await history.go('notes' as StateName)).toBe(true);
  expect(await shown()).toBe('notes');
});
