/*
 * Checks that the reads of single records give null when the server answers with an empty list, an
 * empty object or null. One table of services and method names feeds the same test, which sends
 * each of the three replies in turn.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { InspectionHistoryService } from '@/domain/Inspections/inspectionHistoryService';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { InspectionSignaturesService } from '@/domain/Inspections/inspectionSignaturesService';
import {
  InspectionInspectService,
  InspectionInspectToItemService,
} from '@/domain/Inspections/ratingServices';
import { TicketHistoryService } from '@/domain/Tickets/ticketHistoryService';
import { TicketService } from '@/domain/Tickets/ticketService';
import { EmployeeTimesheetService } from '@/domain/TimeClock/employeeTimesheetService';

/**
 * The names are plain strings behind a cast, so the compiler won't notice when a method is
 * renamed; the test fails instead.
 */
const reads = (
  [
    [TicketService, 'getTicket'],
    [TicketService, 'getTicketForSync'],
    [TicketHistoryService, 'getHistoryEntryForSync'],
    [InspectionService, 'getInspectionById'],
    [InspectionService, 'getInspectionForSync'],
    [InspectionHistoryService, 'getHistoryEntryForSync'],
    [InspectionInspectService, 'getInspectForSync'],
    [InspectionInspectToItemService, 'getInspectToItemForSync'],
    [InspectionSignaturesService, 'getSignatureByInspectionId'],
    [EmployeeTimesheetService, 'isCheckedIn'],
  ] as [Type<object>, string][]
).map(([service, action]) => ({ service, action, name: service.name.replace('_', '') }));

/** Or an empty ticket would open, and the sync would send what hangs on a deleted one. */
it.each(reads)('$name, $action: an empty list or record is none', async ({ service, action }) => {
  const { http } = await startApp();
  // The method is taken off its service and called without it, so it must not rely on the caller
  // for `this`.
  const read = (TestBed.inject(service) as Record<string, (key: object) => Promise<unknown>>)[action];
  for (const data of ['[]', '{}', 'null']) {
    // Not awaited yet: the promise can settle only after the reply below is flushed.
    const record = read({});
    (await sent(http, action)).flush(`{"data":${data}}`);
    expect(await record).toBeNull();
  }
});
