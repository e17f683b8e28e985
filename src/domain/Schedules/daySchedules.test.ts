/*
 * Follows one job through reading ahead on a phone, with a server whose answers the test sets and
 * a clock that it moves. A failed read must be tried again at once, a fresh one must not be
 * repeated, and an old one must be.
 */
import { TestBed } from '@angular/core/testing';
import { asShown } from '@/common/Time/wallClock';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, setSignal, startApp, type Trouble } from '@/offline/testing/fakePhone';
import { DaySchedules } from './daySchedules';
import { employeeSelection } from './scheduleSelection';

const [today, tomorrow] = [11, 12].map((day) => asShown(new Date(2030, 5, day)));
const own = employeeSelection('84');

// Only the date is faked, so real timers still run while the test awaits.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => vi.useRealTimers());

it('knows without a signal when the next day begins, as the office has it when the user last looked', async () => {
  const server = new FakeServer();
  startApp(openTestSql(), server);
  setSignal(server, true);
  const schedules = TestBed.inject(DaySchedules);
  const startTomorrow = async () => {
    // Without a signal the times can come from nothing but the answers kept earlier.
    setSignal(server, false);
    const { scheduleList } = await schedules.read(own, tomorrow);
    setSignal(server, true);
    return scheduleList.map(({ startTime }) => startTime);
  };
  let answer: Trouble = 500;
  server.trouble = () => answer;
  const office = (startTime: string) => {
    const job = { id: '5', taskType: 'Ticket', scheduledDate: '2030-06-12', startTime };
    answer = { reply: JSON.stringify({ data: [job] }) };
  };

  vi.setSystemTime(new Date('2030-06-11T15:00:00Z'));
  // The server answers 500 here, so this attempt must not count as read, or the next call would
  // skip.
  await schedules.readAhead(own, today);
  office('10:00:00');
  await schedules.readAhead(own, today);
  expect(await startTomorrow()).toContain('10:00:00');

  office('07:00:00');
  server.arrived.length = 0;
  await schedules.readAhead(own, today);
  // The clock hasn't moved, so the 15 minutes aren't over and no request may go out.
  expect(server.arrived).toEqual([]);
  vi.setSystemTime(new Date('2030-06-12T01:00:00Z'));
  await schedules.readAhead(own, today);
  // Ten hours later the new time is there. It comes twice because the same reply answers the
  // request for tickets and the one for inspections.
  expect(await startTomorrow()).toEqual(['07:00:00', '07:00:00']);
});
