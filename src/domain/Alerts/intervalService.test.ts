/*
 * Runs the polls on fake timers and with mocks for the two services they ask, so no real minute
 * passes and nothing is sent. The application events are the real ones: a listener records each
 * announced count, and an emitted log-out ends the session. The tests cover the rhythm of a poll,
 * its end with the session, and the pause around a long piece of work.
 */
import { TestBed } from '@angular/core/testing';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import type { SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { EmployeeAlertStatusService } from './employeeAlertStatusService';
import { IntervalService } from './intervalService';

const minute = 60_000;

describe('the polls', () => {
  let polls: IntervalService;
  let events: AppEvents;
  const countAlerts = vi.fn();
  const told = vi.fn();

  beforeEach(() => {
    // The fake clock has to be in place before a poll starts, or its interval would run on the
    // real one.
    vi.useFakeTimers();
    // The mocks are shared by the whole block, so calls and answers left by an earlier test are
    // cleared first.
    countAlerts.mockReset().mockResolvedValue(3);
    told.mockReset();
    TestBed.configureTestingModule({
      providers: [
        { provide: EmployeeAlertStatusService, useValue: { getUnreadAlertsCount: countAlerts } },
        { provide: EmployeeTimePrefsService, useValue: { getContactSupervisor: async () => [] } },
      ],
    });
    // Without a stored user startInterval returns at once and no poll would run.
    TestBed.inject(LocalStorageService).set(userConst, { userAccessId: '5', userid: '1' } as SessionUser);
    polls = TestBed.inject(IntervalService);
    events = TestBed.inject(AppEvents);
    events.on('alertCountUpdated', told);
  });
  afterEach(() => vi.useRealTimers());

  it('ask at once and every minute, however often they are started or fail', async () => {
    polls.startInterval('alerts');
    polls.startInterval('alerts');
    expect(countAlerts).toHaveBeenCalledTimes(1);
    // The ask made at the start already has its answer of 3, so this rejection meets the ask of
    // the first minute. The second minute gets 3 again: three asks, but only two events.
    countAlerts.mockRejectedValueOnce(new Error('offline'));
    await vi.advanceTimersByTimeAsync(2 * minute);
    expect(countAlerts).toHaveBeenCalledTimes(3);
    expect(told.mock.calls).toEqual([[3], [3]]);
    expect(polls.getAllActive()).toEqual(['alerts']);
  });

  it('end with the session, and nobody hears an answer that comes later', async () => {
    polls.startInterval('alerts');
    // The first ask is out already when the session ends. Its answer belongs to the old session
    // and is dropped, and the cleared timer keeps the count at one call.
    events.emit('loggedOut');
    await vi.advanceTimersByTimeAsync(2 * minute);
    expect(countAlerts).toHaveBeenCalledTimes(1);
    expect(told).not.toHaveBeenCalled();
  });

  it.each([
    ['go on after a long create, also one that fails', false, ['contactSupervisor']],
    ['stay silent when the session ended meanwhile', true, []],
  ])('%s', async (_rule, logsOut, expected) => {
    polls.startInterval('contactSupervisor');
    const create = polls.pauseDuring(async () => {
      expect(polls.getAllActive()).toEqual([]);
      if (logsOut) events.emit('loggedOut');
      // The work fails in both cases, which shows that the polls restart whatever the outcome and
      // that the error still reaches the caller.
      throw new Error('refused');
    });
    await expect(create).rejects.toThrow('refused');
    expect(polls.getAllActive()).toEqual(expected);
  });
});
