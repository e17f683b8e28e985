/*
 * Runs the card against a fake clock server, first with a failing reading of the check-in state
 * and then with one that succeeds, on a schedule that lies years before the current work day.
 */
import { TestBed } from '@angular/core/testing';
import { dayShowing } from '@/common/Time/wallClock';
import { TASK_ON_SCREEN, TaskClock, type TaskOnScreen } from '../taskClock';
import { ClockServer } from '../testing/clockServer';
import { TaskClockCard } from './taskClockCard';

it('says on a job of an earlier work day too that it is unknown who is checked in', async () => {
  // Reading the clock needs only `taskType` and `id`; a check-in would also call `prefs` and
  // `reloadTime`.
  const task: Partial<TaskOnScreen> = { taskType: 'Ticket', id: () => '1' };
  TestBed.configureTestingModule({
    providers: [TaskClock, { provide: TASK_ON_SCREEN, useValue: task }],
  });
  const server = await ClockServer.start();
  onTestFinished(() => server.stop());
  // Ticket 1 stays open on the server throughout, so the second reading has to end at checked in.
  server.open = ['1'];
  server.failing = 'isCheckedIn';
  const card = TestBed.createComponent(TaskClockCard);
  card.componentRef.setInput('isOpen', true);
  card.componentRef.setInput('schedule', {
    date: dayShowing({ year: 2024, month: 5, day: 7 }),
    start: { hour: 22, minute: 0 },
  });
  card.componentRef.setInput('workdayBegin', '04:00:00');
  const page = card.nativeElement as HTMLElement;
  await vi.waitFor(() => expect(page.textContent).toContain("It isn't known whether you are checked in."));

  server.failing = undefined;
  page.querySelector('button')!.click();
  await vi.waitFor(() => expect(page.textContent).toContain('Check Out'));
});
