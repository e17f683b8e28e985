import { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { ReadAction } from '@/common/Requests/resource';
import type { ServerCall } from '@/common/Requests/serverClient';
import { parseJson } from '@/common/Utils/parseJson';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { CustomerService } from '@/domain/Customers/customerService';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { DayPhone } from './dayPhone';
import { isSure, type Journal } from './journal';
import { sharedKinds, sharedRecords, type SharedFields } from './sharedFields';
import type { StandIn } from './standIn';
import { difficultyOf, frequenciesOf, roomsOf } from './tasks/areaOptions';
import { openForm } from './tasks/forms';

// The app's build finds no modules of Node's own to import.
const { isDeepStrictEqual } = process.getBuiltinModule('node:util');

/** The fields that a form shows otherwise than the server has them, first with a signal and then without. */
export async function staleForms(phone: DayPhone, fields: SharedFields): Promise<string[]> {
  const stale: string[] = [];
  // Both rounds compare with the server's rows, so the second passes only if the phone itself
  // holds the same values.
  for (const hasSignal of [true, false]) {
    phone.setSignal(hasSignal);
    for (const kind of sharedKinds)
      for (const id of sharedRecords[kind].ids) {
        const stored = fields.recordOf(kind, id);
        // A form that fails to open and a killed phone both leave `shown` empty. Every field with
        // a stored text is then reported as undefined, while null, a missing value and '' count as
        // equal.
        const form = await phone.until(openForm[kind](id, stored).catch(() => undefined));
        const shown = form && form !== 'killed' ? form.shown() : {};
        if (form && form !== 'killed') form.close?.();
        for (const name of sharedRecords[kind].fields)
          if ((shown[name] ?? '') !== (stored[name] ?? ''))
            stale.push(
              `${kind} ${id} shows ${String(shown[name])} as ${name}, not ${stored[name]} (signal: ${hasSignal})`,
            );
      }
  }
  return stale;
}

/** The same for what was chosen for the tasks and rooms of areas. */
export async function staleOptions(phone: DayPhone, server: StandIn, areaIds: string[]): Promise<string[]> {
  const stale: string[] = [];
  for (const hasSignal of [true, false]) {
    phone.setSignal(hasSignal);
    for (const areaId of areaIds) {
      const read = async () => [
        ...(await frequenciesOf(areaId)),
        ...(await roomsOf(areaId)).map(difficultyOf),
      ];
      const shown = await phone.until(read());
      // Other than in the forms' check, a killed read reports nothing for this area in this round.
      if (shown === 'killed') continue;
      for (const { place, id, value } of shown) {
        // A missing value becomes the text 'null' here. A frequency of null matches it, because it
        // was turned into text the same way.
        const stored = String(server.valueOf(place[0], id, place[1]));
        const name = `${place.join('.')} of ${id}`;
        if (value !== stored) stale.push(`${name} shows ${value}, not ${stored} (signal: ${hasSignal})`);
      }
    }
  }
  return stale;
}

/** The items of "Express" that were counted before all rooms had arrived: counted now, they are others. */
export async function wrongCounts(phone: DayPhone, server: StandIn, { counts }: Journal): Promise<string[]> {
  const read = () => server.rows('Janitorial_Users_itemstoarea');
  // Must be read before the first recount, or there would be nothing old to compare with.
  const before = read();
  phone.setSignal(true);
  for (const [{ reportId, ...area }, outcome] of counts) {
    // Without a sure outcome the server may never have counted this area, and an area listed in
    // `lackRooms` is left out too. Neither is counted again.
    if (!isSure(outcome) || phone.mishaps.lackRooms.has(area.id)) continue;
    await phone.until(TestBed.inject(AreaTaskService).calculateItemCounts({ reportId, areas: [area] }));
  }
  return read().flatMap(({ id, defaultqty }, at) => {
    // Items are paired by position. That holds because rows come ordered by id and as long as a
    // recount neither adds nor removes any.
    const old = before[at].defaultqty;
    return defaultqty === old ? [] : [`item ${id} of a bid is counted as ${old}, not ${defaultqty}`];
  });
}

/** The lists that show something else without a signal than what the server has. */
export async function staleLists(phone: DayPhone, server: StandIn): Promise<string[]> {
  const { userid, token } = TestBed.inject(SignedInUser).record;
  const checklists = TestBed.inject(ChecklistService);
  const customers = TestBed.inject(CustomerService);
  const inspections = TestBed.inject(InspectionService);
  const tickets = TestBed.inject(TicketService);
  phone.setSignal(false);

  const check = async <A, R>(read: ReadAction<A, R>, args: A): Promise<string[]> => {
    // `call` gives the address and body of the same request that the read makes, so both sides are
    // asked for the same thing.
    const { url, body } = (read.call as (args: A) => ServerCall)(args);
    const shown = await phone.until(
      (read as unknown as (args: A) => Promise<R>)(args).catch(() => undefined),
    );
    const request = new HttpRequest('POST', url, body);
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
    // This goes straight to the server and not through the phone, so the missing signal doesn't
    // matter.
    const { body: reply } = await server.answer(request.clone({ setHeaders: headers }));
    const { data } = parseJson(reply!) as { data: unknown };
    // The comparison is strict: another order of rows is a difference, and so is '1' against 1. A
    // failed read gives undefined and is reported as well.
    return isDeepStrictEqual(shown, data) ? [] : [`${url} shows another list without a signal`];
  };
  const lists = [
    await check(checklists.getChecklistsByUser, checklists.asker()),
    await check(customers.getCustomerBuildingsForUser, { user_id: userid }),
    await check(inspections.getInspectionsByUser, inspections.asker()),
    await check(tickets.getTicketsByUser, tickets.asker()),
  ];
  return lists.flat();
}
