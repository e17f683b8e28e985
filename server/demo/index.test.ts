/*
 * Fills one folder of data and starts it twice more, just before and just after four in the
 * morning, when the company's next work day begins.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, it, vi } from 'vitest';
import { Site } from '../site.ts';
import { fillWithDemo } from './index.ts';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('says of which day the demo data are once the next work day has begun', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'sparvik-'));
  const print = vi.spyOn(console, 'log').mockReturnValue();
  const linesAt = async (time: string) => {
    // Only the date is faked; real timers go on, so that waiting for the fill isn't held up.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(time) });
    print.mockClear();
    const site = new Site({ dataDir });
    await fillWithDemo(site);
    site.database.close();
    return print.mock.calls.flat();
  };
  // The first call creates the data. The later ones open the same folder and find the steps done,
  // so a line can come from nothing but their age.
  expect(await linesAt('2026-03-02T18:00:00-08:00')).toEqual([]);
  expect(await linesAt('2026-03-03T03:59:00-08:00')).toEqual([]);
  expect(await linesAt('2026-03-03T04:01:00-08:00')).toEqual([expect.stringContaining('of 2026-03-02.')]);
  rmSync(dataDir, { recursive: true });
});
