/*
 * Checks the texts that go with a place on the map: the lines of a building, those of a timesheet,
 * and where a check-in by phone was made. One phone check-in is the base, and the last cases
 * spread their changes over a copy of it.
 */
import { linesOfBuilding, linesOfTimesheet, phoneCheckInPlace, type MapTimesheet } from './mapParameters';

it('names a building by its own name before that of its customer', () => {
  const place = { customerName: 'Harbor Dental', address: '270 Division St', city: 'Portland', zip: '97211' };
  expect(linesOfBuilding({ ...place, buildingName: 'Laboratory' })[0]).toBe('Laboratory');
  expect(linesOfBuilding(place)).toEqual(['Harbor Dental', '270 Division St', 'Portland 97211']);
});

/**
 * At 1:30 on 6 January the work day is still the 5th, so mixing up the two dates would show.
 */
const byPhone: MapTimesheet = {
  checkIn: true,
  datePref: 'DD/MM/YYYY',
  date: '2024-01-06T01:30:00Z',
  time: '2024-01-06T01:30:00Z',
  workday: '2024-01-05',
  employeeName: 'Luis Romero',
  taskNumber: 'General',
  altBuildingName: 'North Clinic',
  altCustomerName: 'Harbor Dental',
};

it('tells a check-in in the order of its lines, leaving out what is not known', () => {
  expect(linesOfTimesheet(byPhone)).toEqual([
    'Luis Romero',
    'General',
    'Sat, 6 Jan, 2024',
    'Check In: 1:30 AM',
    'Workday: Fri, 5 Jan, 2024',
  ]);
});

it.each([
  [{}, 'North Clinic (Harbor Dental)'],
  [{ altBuildingName: null }, 'Harbor Dental'],
  [{ taskNumber: '1004' }, ''],
])('with %j says that a check-in by phone was at "%s"', (change, place) => {
  expect(phoneCheckInPlace({ ...byPhone, ...change })).toBe(place);
});
