/*
 * Checks that a valid DEMO_ZONE is taken over and an unknown one gives way to Los Angeles.
 */
import { afterEach, expect, it, vi } from 'vitest';

afterEach(() => vi.unstubAllEnvs());

it.each([
  ['Asia/Tokyo', 'Asia/Tokyo'],
  ['Etc/Unknown', 'America/Los_Angeles'],
])('in the zone %s the demo company lives in %s', async (given, expected) => {
  vi.stubEnv('DEMO_ZONE', given);
  // days.ts works out its zone once, while loading, so it has to be loaded afresh for each case.
  vi.resetModules();
  const { zone } = await import('./days.ts');
  expect(zone).toBe(expected);
});
