/*
 * Checks on which day `momentDay` puts a server date for a user, whatever zone the device has.
 */
import { onPhonesAroundTheWorld } from './testing/deviceZones';
import { momentDay } from './storedDay';

onPhonesAroundTheWorld(() => {
  // Midnight UTC counts as a plain day, so it stays 03/02 although Los Angeles still has 03/01.
  it.each([
    // At 5 pm on the day before.
    ['2024-03-02T01:00:00.000Z', 'America/Los_Angeles', '03/01/2024'],
    ['2024-03-02 18:30:00', 'Pacific/Auckland', '03/03/2024'],
    ['2024-03-02T00:00:00.000Z', 'America/Los_Angeles', '03/02/2024'],
    ['2024-03-02', 'America/Los_Angeles', '03/02/2024'],
    [null, 'America/Los_Angeles', ''],
    ['0000-00-00 00:00:00', 'America/Los_Angeles', ''],
    ['28 December 2026, 5 pm', 'America/Los_Angeles', ''],
  ])('shows %s in %s as %s', (moment, zone, day) => expect(momentDay(moment, 'MM/DD/YYYY', zone)).toBe(day));
});
