/*
 * Plays whole work days through the app's services on a given SQL database, with the HTTP backend
 * replaced by one that answers in memory. startWork has to run first: it builds the testing
 * module, stores a user and switches the network on. workOneDay then makes its calls strictly one
 * after another, and answerTo builds each reply from the request itself. Ids are derived from the
 * day number, so openTicketOf can find a ticket of an earlier day without any stored state.
 */
import {
  HttpBackend,
  HttpErrorResponse,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
  type HttpRequest,
} from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { LocalSql, type SqlDatabase } from '@/device/localSql';
import { EmployeeAlertStatusService } from '@/domain/Alerts/employeeAlertStatusService';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { TaskLists } from '@/domain/Bids/Areas/taskLists';
import { BidRecords } from '@/domain/Bids/bidRecords';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { TicketHistoryService } from '@/domain/Tickets/ticketHistoryService';
import { TicketImageService } from '@/domain/Tickets/ticketImageService';
import { TicketService } from '@/domain/Tickets/ticketService';
import { EmployeeTimesheetService } from '@/domain/TimeClock/employeeTimesheetService';
import { provideRecordReads } from '@/offline/cachedLists';
import { responseInterceptor } from '@/offline/responseInterceptor';
import type { SessionUser } from '@/wiring/sessionUser';
import { mobileAppConst, userConst } from '@/wiring/storageKeys';
import { areasOf, moduleLookupConst } from '@/wiring/tradeTable';

const employeeId = '3';
const asker = { userId: '41', userAccessId: '7' };
/**
 * 56 characters, 40 times, make 2,240. answerTo adds them to each record that a get request
 * returns, but not to the replies to writes.
 */
const notes = 'Bring the long ladder, and ask at the desk for the key. '.repeat(40);
const trade = moduleLookupConst.janitorial;
const { areaTable, roomTable, roomLink } = areasOf(trade);
const inTable = (table: string) => ({ db: trade.bidDB, table });

/** Starts the phone app on this database, with a server that has whatever is asked for. */
export function startWork(sql: SqlDatabase): void {
  // Deferred, so the network state is looked up when the request is subscribed to, and the throw
  // arrives as an error of the observable.
  const handle = (request: HttpRequest<string>) =>
    defer(async () => {
      if (!TestBed.inject(NetworkService).isOnline())
        throw new HttpErrorResponse({ status: 0, url: request.url });
      // The body is text, because replacing HttpBackend also takes out the JSON parsing that
      // Angular's own backend does.
      return new HttpResponse({ url: request.url, body: JSON.stringify({ data: answerTo(request) }) });
    });
  // The reset gives new service instances, so a second call on the same database starts without
  // what the earlier services held in memory.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      provideHttpClient(withInterceptors([responseInterceptor])),
      provideRecordReads(),
      { provide: LocalSql, useValue: { open: async () => sql } },
      { provide: HttpBackend, useValue: { handle } },
    ],
  });
  const storage = TestBed.inject(LocalStorageService);
  storage.set(mobileAppConst, 'Y');
  storage.set(userConst, { userid: asker.userId, userAccessId: asker.userAccessId } as SessionUser);
  TestBed.inject(NetworkService).setOnline(true);
}

/**
 * Echoes what was asked: `{ ticketId: '12' }` sent to getTicketHistory comes back as a list of one
 * row with id '12'. A request with neither an id nor a ticketId gets id '5'.
 */
function answerTo({ url, body }: HttpRequest<string>): unknown {
  const action = url.split('/').at(-1)!;
  const asked = JSON.parse(body ?? '{}') as Record<string, unknown>;
  if (action === 'isCheckedIn') return null;
  const row = { ...asked, id: String(asked['id'] ?? asked['ticketId'] ?? 5) };
  if (!action.startsWith('get')) return row;
  // The end anchor matters: getTicket gives a single object, while getTicketHistory, which begins
  // the same, gives a list.
  return /^get(Ticket|ReportDataForMobile)$/.test(action) ? { ...row, notes } : [{ ...row, notes }];
}

/** 29 reads and 40 writes: four tickets, each with its check-in and check-out, and a new bid with three areas. */
export async function workOneDay(day: number): Promise<void> {
  const date = `day ${day}`;
  const alerts = TestBed.inject(EmployeeAlertStatusService);
  const clock = TestBed.inject(EmployeeTimesheetService);
  const tickets = TestBed.inject(TicketService);
  const inspections = TestBed.inject(InspectionService);
  const query = { ...asker, selectedDate: date, filters: {}, getTimesheetCount: false } as const;
  const schedule = { ...query, employeeFilter: null, statusSelect: null, hasBuildingRestrictions: undefined };
  await tickets.getTicketScheduleForEmployee(schedule);
  await inspections.getInspectionScheduleForEmployee(schedule);
  await clock.getCurrentTimesheet({ employeeId });
  const sheets = { filters: null, customerFilter: null, buildingFilter: null } as const;
  await clock.getTimesheetsForDate({ ...asker, ...sheets, inDate: date, hasBuildingRestrictions: 0 });
  await alerts.getAlertsForDate({ ...asker, filters: null, isArchived: 0, inDate: date });
  // The 40 writes are these 4, 4 x 6 in doTicket and 3 x 4 in estimate. The 29 reads are the 5
  // above, 4 x 4 in openTicket and 8 in estimate. A call added to any of them changes the sums.
  for (let alert = 0; alert < 4; alert++) await alerts.markRead({ id: `${day}${alert}` });
  for (const ticketId of ticketsOf(day)) await doTicket(ticketId);
  await estimate(String(day));
}

/**
 * Day 2 gives '21' to '24'. The last digit is the ticket and the rest is the day, so no two days
 * share an id.
 */
const ticketsOf = (day: number) => [1, 2, 3, 4].map((n) => `${day}${n}`);

async function openTicket(ticketId: string): Promise<unknown[]> {
  const tickets = TestBed.inject(TicketService);
  // The elements are awaited from top to bottom, so the four reads never overlap.
  return [
    await tickets.getTicket(tickets.keyOf(ticketId)),
    await TestBed.inject(TicketHistoryService).getTicketHistory({ ticketId }),
    await TestBed.inject(TicketImageService).getImagesForTicket({ ticketId }),
    await TestBed.inject(EmployeeTimesheetService).isCheckedIn({
      taskType: 'Ticket',
      taskTypeId: ticketId,
      employeeId,
    }),
  ];
}

async function doTicket(ticketId: string): Promise<void> {
  const clock = TestBed.inject(EmployeeTimesheetService);
  await openTicket(ticketId);
  const place = { inLat: null, inLong: null, checkInOnDesktop: '0' } as const;
  await clock.openTimesheet({ employeeId, taskType: 'Ticket', taskTypeId: ticketId, ...place });
  // Both coordinate writes go under the ticket's id; nothing from the reply to openTimesheet is
  // used.
  await clock.updateInCoordinates({ id: ticketId, inLat: '45', inLong: '-122', accuracyIn: '9' });
  await TestBed.inject(TicketService).save(ticketId, { status: 'Completed' });
  await TestBed.inject(TicketHistoryService).create({ ticketId, type: 'completed', date: 1 });
  await clock.updateOutCoordinates({ id: ticketId, outLat: '45', outLong: '-122', accuracyOut: '9' });
  await clock.closeOpenTimesheets({ employeeId, checkOutOnDesktop: '0' });
}

async function estimate(bidId: string): Promise<void> {
  const service = TestBed.inject(AreaService);
  const tasks = TestBed.inject(AreaTaskService);
  await TestBed.inject(BidRecords).read(trade, bidId);
  await service.getAreasForBid({ ...inTable(areaTable), reportId: bidId });
  // Bid '2' has the areas '21' to '23'. Each gets two rooms and two task changes; for area '21'
  // those are tasks '211' and '212'.
  for (const areaId of [1, 2, 3].map((n) => `${bidId}${n}`)) {
    await TestBed.inject(RoomLists).getRooms(trade, areaId);
    await TestBed.inject(TaskLists).getAreaTasks({ areaid: areaId });
    for (const name of ['Hall', 'Stairs'])
      await service.addMeasurementToRoom({
        ...inTable(roomTable),
        measurementInfo: { [roomLink]: areaId, description: name },
      });
    for (const id of ['1', '2'])
      await tasks.updateFrequency({ ...inTable('Users_taskstoarea'), id: `${areaId}${id}` });
  }
}

/** Opens a ticket from then, with or without a signal. */
export async function openTicketOf(day: number, nth: number, hasSignal: boolean): Promise<unknown[]> {
  TestBed.inject(NetworkService).setOnline(hasSignal);
  // `nth` counts from 0, so day 2 with 0 opens ticket '21'. Without a signal the backend refuses
  // every request, and only answers kept on the phone can be shown.
  const shown = await openTicket(ticketsOf(day)[nth]);
  TestBed.inject(NetworkService).setOnline(true);
  return shown;
}
