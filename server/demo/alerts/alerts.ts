/*
 * Fills the alert tables with demo alerts for tickets that have already started and for one late
 * inspection. `demoAlerts` empties both tables, gives each ticket started before today one or two
 * of the `troubles`, and hands `raiseAlert` the fields of `commonOf` overlaid with those of the
 * trouble. The rows that come back are then marked as read or archived in `alertStatus`.
 * `inspectionAlert` takes the same path for a single inspection and has to run after `demoAlerts`,
 * which would otherwise wipe its alert.
 */
import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row } from '../../store/table.ts';
import { userAccess } from '../../tables/account/tables.ts';
import { raiseAlert } from '../../tables/alerts/raiseAlert.ts';
import { alert, alertStatus } from '../../tables/alerts/tables.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import { assignment } from '../../tables/employees/tables.ts';
import { inspection } from '../../tables/inspections/tables.ts';
import { ticket } from '../../tables/tickets/tables.ts';
import { brightside } from '../account/people.ts';
import { positionOf, type Position } from '../customers/positions.ts';
import { companyTime, companyWorkday } from '../days.ts';

interface Trouble {
  /** Minutes from the scheduled start. */
  after: number;
  /**
   * Spread after `commonOf`, so what it returns wins: an `onCheckOut` of '1' here replaces the
   * common '0'.
   */
  fields: (task: Row, building: Position) => Fields;
}

/** What goes wrong at the tickets, in turn. */
const troubles: Trouble[] = [
  {
    after: 15,
    fields: ({ startTime }) => ({ alertType: 'Late', triggerStartTime: startTime, lateAlertMin: '15' }),
  },
  { after: 4, fields: (_, building) => ({ onCheckOut: '0', ...outsideCircle(building) }) },
  { after: -6, fields: () => ({ onCheckOut: '0', alertType: 'Denied GPS' }) },
  { after: 142, fields: (_, building) => ({ onCheckOut: '1', ...outsideBlock(building) }) },
  // Long past midnight after an evening's work.
  { after: 455, fields: () => ({ onCheckOut: '1', alertType: 'Timed Out GPS' }) },
];

/** The company's people are late or elsewhere at times; their managers have read of all but the latest. */
export function demoAlerts(site: Site) {
  const records = site.records(brightside);
  for (const table of [alert, alertStatus]) records.remove(table, {});
  const today = companyTime(0, 0);
  // The times are compared as strings, which follows the clock only while `startTime` and
  // `companyTime` share one format. Tickets without a start are dropped, because `commonOf` could
  // not date an alert for them.
  const started = records
    .find(ticket, {}, { sort: 'startTime' })
    .filter(({ startTime }) => startTime && String(startTime) < today);

  started.forEach((task, at) => {
    const { customerId, customerBuildingId } = task;
    const place = records.get(customerBuilding, customerBuildingId) ?? records.get(customer, customerId);
    // The address must have a known position, since the two offsite troubles read `lat` and `lng`
    // from it and would throw on undefined.
    const building = positionOf(place?.['address'])!;
    // True for the last two tickets: of 10, those at 8 and 9.
    const isLatest = at > started.length - 3;
    const trouble = troubles[at % troubles.length];
    const who = whoWorksOn(records, task);
    // Every fourth ticket gets a second trouble, two places further on in the list: ticket 0 has
    // troubles 0 and 2, ticket 4 has trouble 4 and, as 6 % 5, trouble 1.
    for (const { after, fields } of at % 4 ? [trouble] : [trouble, troubles[(at + 2) % troubles.length]]) {
      const copies = raiseAlert(records, { ...commonOf(task, who, after), ...fields(task, building) });
      const flags = { isRead: isLatest ? '0' : '1', isArchived: at < 2 ? '1' : '0' };
      for (const { id } of copies) records.save(alertStatus, id, flags);
    }
  });
}

/** The supervisor was late herself. */
export function inspectionAlert(site: Site) {
  const records = site.records(brightside);
  const today = companyTime(0, 0);
  // The latest such inspection before today. There must be one, as its id is read below without a
  // check.
  const late = records
    .find(inspection, { name: 'Classroom check' }, { sort: 'startTime' })
    .filter(({ startTime }) => String(startTime) < today)
    .at(-1)!;
  records.save(inspection, late['id'], { lateAlert: '1', lateAlertMin: '15' });
  records.create(assignment, { assignedType: 'Inspection', assignedId: late['id'], employeeId: '85' });
  // `triggerType` has to follow the spread, because `commonOf` sets it to 'Ticket'.
  const copies = raiseAlert(records, {
    ...commonOf(late, '65', 15),
    triggerType: 'Inspection',
    alertType: 'Late',
    triggerStartTime: late['startTime'],
    lateAlertMin: '15',
  });
  for (const { id } of copies) records.save(alertStatus, id, { isRead: '1' });
}

/** Whoever of them has a login, or else the cleaner who fills in. */
function whoWorksOn(records: Records, task: Row): unknown {
  // The first assigned employee with a login is taken; assignments whose employee has none yield
  // nothing and are passed over.
  const login = records
    .find(assignment, { assignedType: 'Ticket', assignedId: task['id'] })
    .map(({ employeeId }) => records.first(userAccess, { employeeId }))
    .find((row) => row);
  return login?.['id'] ?? '64';
}

function commonOf(task: Row, userAccessId: unknown, after: number): Fields {
  const { id, customerId, customerBuildingId, startTime } = task;
  // `after` may be negative or run past midnight: 455 minutes from 18:00 is 01:35 the next day.
  // The workday is worked out from this moment, not from the ticket's start.
  const raised = new Date(Date.parse(String(startTime)) + after * 60_000);
  return {
    userAccessId,
    triggerType: 'Ticket',
    triggerTypeId: id,
    customerId,
    customerBuildingId,
    onCheckOut: '0',
    dateCreated: raised.toISOString(),
    workdayCreated: companyWorkday(raised),
  };
}

/** Degrees of latitude in a metre. */
const metre = 1 / 111_195;

function outsideCircle(center: Position): Fields {
  const fence = { centerLat: center.lat, centerLng: center.lng, radius: 80 };
  return offsite(center, { north: 290, distance: 290, fence });
}

/** The fence is the outline of a block, whose northern side is 60 metres from its middle. */
function outsideBlock({ lat, lng }: Position): Fields {
  const [north, east] = [60 * metre, 110 * metre];
  const corners = [
    { lat: lat + north, lng: lng - east },
    { lat: lat + north, lng: lng + east },
    { lat: lat - north, lng: lng + east },
    { lat: lat - north, lng: lng - east },
  ];
  // The point is 590 metres north of the middle and the northern side 60, which leaves 530 to the
  // fence. The first corner is repeated at the end to close the outline.
  return offsite({ lat, lng }, { north: 590, distance: 530, fence: [...corners, corners[0]] });
}

/** Somebody `north` metres up the road from the building, `distance` metres from its fence. */
function offsite({ lat, lng }: Position, at: { north: number; distance: number; fence: object }): Fields {
  // Only the latitude moves, so the point is due north: 290 metres add about 0.002608 degrees.
  // `geofence` becomes JSON of either a circle's center and radius or a list of corners.
  return {
    alertType: 'Offsite',
    lat: (lat + at.north * metre).toFixed(6),
    lng: lng.toFixed(6),
    accuracy: 35,
    distance: at.distance,
    geofence: JSON.stringify(at.fence),
  };
}
