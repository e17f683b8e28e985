/*
 * Checks where going back leads after two taps in the bottom menu, from Supervisor to Alerts,
 * depending on the history that was there before.
 */
import { TestBed } from '@angular/core/testing';
import { startFramed } from '@/common/Frame/testing/framedApp';
import { HistoryService } from '@/common/Navigation/historyService';
import type { StateName } from '@/wiring/stateName';
import { BottomMenu } from './bottomMenu';

const schedule = 'member.schedules.schedule.list';
const contact = 'member.schedules.supervisor.contact';
const areas = ['member.schedules', 'member.schedules.schedule', 'member.schedules.supervisor'];
const alerts = ['member.schedules.alerts', 'member.schedules.alerts.list'];

it.each([
  ['from the first screen of the area back to it', [], ['Supervisor', 'Alerts'], schedule],
  ['and otherwise to where the bar was first used', ['member.home'], ['Supervisor', 'Alerts'], 'member.home'],
])('leads %s', async (_, behind, taps, expected) => {
  const { router, frame, tap } = await startFramed(BottomMenu, [...areas, schedule, contact, ...alerts]);
  const history = TestBed.inject(HistoryService);
  await router.go(schedule);
  // With an empty history the first tap adds the schedule as a step, and the second adds none, so
  // back gives the schedule. With `member.home` already there, neither tap adds a step.
  history.setHistory(behind.map((name) => ({ name: name as StateName, params: {} })));
  for (const name of taps) {
    // Repeated for each tap, since the frame must know the current screen and its buttons before
    // the next one can be tapped.
    frame.reset({ state: router.current.name as StateName, fromButton: false });
    frame.showButtons({ supervisor: true, alerts: true });
    await tap(name);
    await vi.waitFor(() => expect(router.current.name).toContain(name.toLowerCase()));
  }
  await history.goBack();
  expect(router.current.name).toBe(expected);
});
