import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { AppEvents } from '@/common/Utils/appEvents';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import type { SessionUser } from '@/wiring/sessionUser';
import { EmployeeAlertStatusService } from './employeeAlertStatusService';

export type PollKey = 'alerts' | 'contactSupervisor';

interface Poll {
  event: 'alertCountUpdated' | 'contactSupervisorUpdated';
  ask: (user: SessionUser) => Promise<unknown>;
  timer?: ReturnType<typeof setInterval>;
}

const pollPeriod = 60_000;

/** Keeps the small figures of the bottom bar current. Each answer's data goes out as an application event. */
@Injectable({ providedIn: 'root' })
export class IntervalService {
  private readonly alerts = inject(EmployeeAlertStatusService);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly user = inject(SignedInUser);
  private readonly events = inject(AppEvents);
  /** Counts log-outs: what was asked before one concerns nobody after it. */
  private session = 0;

  private readonly polls = new Map<PollKey, Poll>([
    [
      'alerts',
      {
        event: 'alertCountUpdated',
        ask: ({ userAccessId, hasBuildingRestrictions }) =>
          this.alerts.getUnreadAlertsCount({ userAccessId, hasBuildingRestrictions }),
      },
    ],
    [
      'contactSupervisor',
      {
        event: 'contactSupervisorUpdated',
        ask: ({ userid }) => this.timePrefs.getContactSupervisor({ userid }),
      },
    ],
  ]);

  constructor() {
    this.events.on('loggedOut', () => {
      this.session++;
      this.stopAll();
    });
  }

  runOnce(key: PollKey): void {
    const user = this.user.find();
    if (user) void this.ask(this.poll(key), user);
  }

  isActive(key: PollKey): boolean {
    return this.poll(key).timer !== undefined;
  }

  getAllActive(): PollKey[] {
    return [...this.polls.keys()].filter((key) => this.isActive(key));
  }

  /** Asks at once and then every minute. A poll that runs already goes on as it is. */
  startInterval(key: PollKey): void {
    const user = this.user.find();
    if (!user || this.isActive(key)) return;
    const poll = this.poll(key);
    void this.ask(poll, user);
    poll.timer = setInterval(() => void this.ask(poll, user), pollPeriod);
  }

  stopInterval(key: PollKey): void {
    const poll = this.poll(key);
    clearInterval(poll.timer);
    poll.timer = undefined;
  }

  stopAll(): void {
    for (const key of this.polls.keys()) this.stopInterval(key);
  }

  /** For a create that keeps the server busy for long. A log-out meanwhile has stopped the polls for good. */
  async pauseDuring<T>(work: () => Promise<T>): Promise<T> {
    const { session } = this;
    const active = this.getAllActive();
    this.stopAll();
    try {
      return await work();
    } finally {
      if (session === this.session) for (const key of active) this.startInterval(key);
    }
  }

  private async ask({ event, ask }: Poll, user: SessionUser): Promise<void> {
    const { session } = this;
    try {
      const answer = await ask(user);
      if (session === this.session) this.events.emit(event, answer);
    } catch {
      // The next minute asks again.
    }
  }

  private poll(key: PollKey): Poll {
    return this.polls.get(key)!;
  }
}
