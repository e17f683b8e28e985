import type { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { sam, startApp, tokenFor } from '@/common/Account/testing/signedInApp';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { userConst } from '@/wiring/storageKeys';

const stamp = new Date().toISOString();
const sheetOf = (taskTypeId: string | null) => ({
  id: `9${taskTypeId ?? 0}`,
  taskType: taskTypeId ? 'Ticket' : 'General',
  taskTypeId,
  inDate: stamp.slice(0, 10),
  inTime: stamp.slice(11, 19),
});

export function signIn(userAccessId: string): void {
  const user = {
    ...sam,
    userAccessId,
    employeeId: '84',
    access_checkIn_travel: '1' as const,
    token: tokenFor(7200),
  };
  TestBed.inject(LocalStorageService).set(userConst, user);
}

/** The server as the user's timesheets see it, and the phone's position. The timesheet of ticket 1 has the id 91. */
export class ClockServer {
  /** The tickets that are open; null is general work. */
  open: (string | null)[] = [];
  /** What was asked, in order, each with the id that it concerns. */
  readonly asked: string[] = [];
  /** The action whose replies wait. */
  slow?: string;
  /** The action that fails, with nothing stored. */
  failing?: string;
  /** The action whose next reply gets lost. */
  lost?: string;
  /** The same, and the signal with it: nothing gets through until `isReachable` is set again. */
  lastHeard?: string;
  isReachable = true;

  private readonly answered = new Map<string | null, unknown>();
  private waiting: TestRequest[] = [];
  private searches: ((place: object) => void)[] = [];
  private readonly answering: ReturnType<typeof setInterval>;

  static async start(): Promise<ClockServer> {
    const { http } = await startApp();
    signIn('12');
    return new ClockServer(http);
  }

  private constructor(http: HttpTestingController) {
    const getCurrentPosition = (tell: (place: object) => void) => this.searches.push(tell);
    Object.defineProperty(navigator, 'geolocation', { value: { getCurrentPosition }, configurable: true });
    this.answering = setInterval(() => {
      this.waiting.push(...http.match(() => true));
      const ready = this.waiting.filter(({ request }) => !this.slow || !request.url.endsWith(this.slow));
      this.waiting = this.waiting.filter((call) => !ready.includes(call));
      ready.forEach((call) => this.answer(call));
    }, 5);
  }

  stop(): void {
    clearInterval(this.answering);
  }

  /** Whether a request for that action waits for its reply. */
  isAsked(action: string): boolean {
    return this.waiting.some(({ request }) => request.url.endsWith(action));
  }

  get isLocating(): boolean {
    return this.searches.length > 0;
  }

  /** The phone has found out where it is. */
  locate(): void {
    const coords = { latitude: 45.5, longitude: -122.6, accuracy: 12 };
    this.searches.splice(0).forEach((tell) => tell({ coords }));
  }

  /** Of those asked, the positions and alerts. */
  get recorded(): string[] {
    return this.asked.filter((call) => /Coordinates|Alert/.test(call));
  }

  private answer(call: TestRequest): void {
    if (!this.isReachable) return call.error(new ProgressEvent('error'));
    const action = call.request.url.split('/').at(-1)!;
    const key = call.request.headers.get('Idempotency-Key');
    const body = JSON.parse(String(call.request.body)) as Record<string, string>;
    const { taskTypeId, id = body['timesheetId'] } = body;
    this.asked.push([action, taskTypeId ?? id, body['alertType']].filter(Boolean).join(' '));
    if (this.failing === action) return call.flush('', { status: 500, statusText: 'Failed' });
    const data = (key && this.answered.get(key)) || this.actions(taskTypeId)[action]?.() || null;
    if (key) this.answered.set(key, data);
    if (this.lastHeard === action) this.isReachable = false;
    if (this.isReachable && this.lost !== action) return call.flush(JSON.stringify({ data }));
    this.lost = this.lastHeard = undefined;
    call.error(new ProgressEvent('error'));
  }

  private actions(taskTypeId: string | null): Record<string, () => unknown> {
    const { open } = this;
    return {
      closeOpenTimesheets: () => this.open.splice(0).map(sheetOf),
      openTimesheet: () => (open.push(taskTypeId), { id: sheetOf(taskTypeId).id }),
      isCheckedIn: () => (open.includes(taskTypeId) ? sheetOf(taskTypeId) : null),
      getCurrentTimesheet: () => open.map(sheetOf),
      getCheckedInUserCount: () => [1],
    };
  }
}
