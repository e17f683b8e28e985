import { asShown, dateTimeText, shownClock } from '../wallClock';

/** Without daylight saving time, and with it in each hemisphere. Nuuk skips the last hour of a day. */
const zones = ['America/Phoenix', 'Europe/Berlin', 'Pacific/Auckland', 'America/Nuuk'];

/** Runs the same tests as on phones that are set to other time zones. */
export function onPhonesAroundTheWorld(tests: () => void): void {
  describe.each(zones)('on a phone in %s', (zone) => {
    const own = process.env['TZ'];

    beforeAll(() => {
      process.env['TZ'] = zone;
      const hour = new Date(0).toLocaleString('en', { timeZone: zone, hour: 'numeric', hourCycle: 'h23' });
      if (new Date(0).getHours() !== Number(hour))
        throw new Error('This run-time ignores a change of its zone');
    });
    afterAll(() => {
      if (own === undefined) delete process.env['TZ'];
      else process.env['TZ'] = own;
    });

    tests();
  });
}

/** What a date shows on this phone. */
export const shown = (date: Date) => dateTimeText(shownClock(asShown(date)));
