/*
 * Checks the pure functions behind the two stages: which places are offered, which problem is
 * named first, and how the form turns into a ticket and its first history entry. The cases lay
 * their own fields over shared defaults, so each row shows only what matters to it. The day of the
 * entry is checked under several device time zones, because it is computed from local and UTC
 * midnight.
 */
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { dayShowing } from '@/common/Time/wallClock';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { placeChoice, type Arrival } from './placeChoice';
import { createdEntry, newTicket, problemWith, type TicketForm, type Unreadable } from './ticketForm';

/**
 * A building's two names differ, "North" and "North(Harbor)", so that the expected lists reveal
 * whether the real names were put in place.
 */
const place = (id: string, buildingId: string | null, realName: string) =>
  ({
    id,
    buildingId,
    realName,
    displayName: buildingId ? `${realName}(Harbor)` : realName,
  }) as CustomerBuildingEntry;
/**
 * Customer 1 has two rows and customer 2 has one, which is what separates "Buildings" from
 * "Customer".
 */
const places = [place('1', null, 'Harbor'), place('1', '5', 'North'), place('2', null, 'Maple')];
const nine = { hour: 9, minute: 0 };
const form: TicketForm = {
  name: 'Wax',
  place: places[1],
  category: { id: '3', category: 'Misc.' },
  date: null,
  start: null,
  end: null,
  timeHrs: '',
  timeMin: '',
  description: 'The lobby',
};
const given = { userId: '41', scheduledDate: null, startTime: null, endTime: null };

// The last two rows differ only in `hasNewCustomer`: it wins over the ticket list and brings back
// the preselection, while all places stay on offer.
it.each<[Partial<Arrival>, string, string[], string | undefined]>([
  [{}, 'CustomersAndBuildings', ['Harbor', 'North(Harbor)', 'Maple'], undefined],
  [{ activeCustomerId: '1' }, 'Buildings', ['Harbor', 'North'], 'Harbor'],
  [{ activeCustomerId: '2' }, 'Customer', ['Maple'], 'Maple'],
  [
    { activeCustomerId: '2', fromTicketList: true },
    'CustomersAndBuildings',
    ['Harbor', 'North(Harbor)', 'Maple'],
    undefined,
  ],
  [
    { activeCustomerId: '2', fromTicketList: true, hasNewCustomer: true },
    'CustomersAndBuildings',
    ['Harbor', 'North(Harbor)', 'Maple'],
    'Maple',
  ],
])('offers the places for %o', (arrival, kind, names, preselected) => {
  const choice = placeChoice(places, { hasNewCustomer: false, fromTicketList: false, ...arrival });
  expect(choice.kind).toBe(kind);
  expect(choice.rows.map(({ displayName }) => displayName)).toEqual(names);
  expect(choice.preselected?.displayName).toBe(preselected);
});

// Several rows break two rules at once to pin down the order of the checks. Minutes are tried on
// both sides of the limit, 59 and 60, and an end equal to the start is accepted.
it.each<[Partial<TicketForm>, Unreadable, string | undefined]>([
  [{ start: nine, end: nine, timeMin: 59 }, {}, undefined],
  [{ name: ' ' }, { date: true }, 'Enter a Ticket Name'],
  [{}, { date: true, start: true }, 'Enter a valid Schedule Date'],
  [{ end: nine }, { start: true }, 'Enter a valid Start Time'],
  [{ start: nine }, { end: true }, 'Enter a valid End Time'],
  [{ end: nine, description: '' }, {}, 'Enter a Start Time'],
  [{ start: nine }, {}, 'Enter an End Time'],
  [{ description: ' \n', timeMin: 60 }, {}, 'Enter Instructions'],
  [{ timeMin: 60 }, {}, 'Minutes must be less than 60'],
])('names the first problem of %o, unreadable %o', (fields, unreadable, problem) => {
  expect(problemWith({ ...form, ...fields }, unreadable)).toBe(problem);
});

// An empty field counts as 0, so 30 minutes alone give 0 + 30 / 60 = 0.5.
it.each([
  [2, '', 2],
  ['', 30, 0.5],
  ['', '', 0],
  [2, 30, 2.5],
] as const)('makes "%s" hours and "%s" minutes a budget of %d', (timeHrs, timeMin, hours) => {
  expect(newTicket({ ...form, timeHrs, timeMin }, given).hours).toBe(hours);
});

it('keeps the instructions as the markup that shows them as typed', () => {
  const { description } = newTicket({ ...form, description: 'Gate <A>\nDog' }, given);
  expect(description).toBe('Gate &lt;A&gt;<br>Dog');
});

onPhonesAroundTheWorld(() => {
  it('dates the "created" entry on the very day chosen, and not at all without a schedule', () => {
    const evening = { ...form, date: dayShowing({ year: 2024, month: 7, day: 17 }) };
    // The stored start already lies on the 18th in UTC, though the 17th was chosen. An entry dated
    // from these fields would fail below.
    const stored = { scheduledDate: '2024/07/18 00:00:00', startTime: '2024/07/18 04:00:00' };
    const { scheduledDate } = createdEntry(newTicket(evening, { ...given, ...stored }));
    const moment = new Date(scheduledDate! * 1000);
    // The entry holds seconds and must read as the 17th both in UTC and on the device. Four hours
    // behind UTC, local midnight is the later one, 04:00 UTC on the 17th. Nine hours ahead, UTC
    // midnight is later, 09:00 local on the 17th.
    expect([moment.getUTCDate(), moment.getDate()]).toEqual([17, 17]);
    expect(createdEntry(newTicket({ ...form, date: null }, given)).scheduledDate).toBeUndefined();
  });
});
