/*
 * Checks the two ways of raising an alert by the requests they send, with Angular's HTTP testing
 * backend in place of a server. A signed-in user is stored before each test, and the requests are
 * then found by the end of their address. The denied alerts are also answered, one well and one
 * badly, to see what reaches the log.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { LoggerService } from '@/common/Utils/loggerService';
import type { SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { EmployeeAlertService } from './employeeAlertService';

let alerts: EmployeeAlertService;
let server: HttpTestingController;
let trace: ReturnType<typeof vi.fn>;

beforeEach(() => {
  trace = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: LoggerService, useValue: { trace } },
    ],
  });
  const user = { userAccessId: '64', userid: '41' } as SessionUser;
  // The service looks up the signed-in user when an alert is raised, so the user has to be stored
  // before a test calls it.
  TestBed.inject(LocalStorageService).set(userConst, user);
  alerts = TestBed.inject(EmployeeAlertService);
  server = TestBed.inject(HttpTestingController);
});

/**
 * A match also takes the requests off the controller's open list, so a second call with the same
 * ending finds only newer ones.
 */
const sent = (end: string) => server.match(({ url }) => url.endsWith(end));
const bodyOf = ({ request }: { request: { body: unknown } }) => JSON.parse(String(request.body)) as object;

it('raises an alert for each timesheet without a position, and logs how it went', async () => {
  const sheets = [
    { id: '7', onCheckOut: 1, taskType: 'Ticket' },
    { id: '8', onCheckOut: 0, taskType: 'Travel' },
  ] as const;
  // 'Unknown' sends nothing, so both requests found below belong to the second call. Neither
  // promise is awaited here, because the second can't settle before its requests are answered.
  void alerts.createDeniedAlerts('Unknown', sheets);
  void alerts.createDeniedAlerts('Denied GPS', sheets);

  const requests = sent('/createTimesheetAlert');
  const ofUser = { userId: '41', userAccessId: '64', alertType: 'Denied GPS' };
  expect(requests.map(bodyOf)).toEqual([
    { ...ofUser, timesheetId: '7', onCheckOut: 1 },
    { ...ofUser, timesheetId: '8', onCheckOut: 0 },
  ]);

  requests[0].flush({ data: null });
  requests[1].flush('', { status: 500, statusText: 'x' });
  // The log lines follow in later microtasks, hence the wait. Sorting puts FAIL before SUCCESS,
  // whichever answer is handled first.
  await vi.waitFor(() =>
    expect(trace.mock.calls.flat().sort()).toEqual([
      'Create Denied GPS alert FAIL for tsid: 8',
      'Create Denied GPS alert SUCCESS for tsid: 7',
    ]),
  );
});

it('sends a position outside the fence to the nearest millionth', () => {
  const position = { lat: 45.5234567, lng: -122.6765432, accuracy: 12, geofence: '[]', distance: 25.1234567 };
  void alerts.createOffsiteAlert({ id: '7', onCheckOut: 1 }, position);
  // The body is compared as text, which also pins the order of the keys and that the ids go out as
  // numbers: '7' becomes 7.
  expect(sent('/createOffsiteAlert')[0].request.body).toBe(
    '{"userAccessId":64,"timesheetId":7,"onCheckout":1,"geoData":' +
      '{"lat":45.523457,"lng":-122.676543,"accuracy":12,"geofence":"[]","distance":25.123457}}',
  );
});
