/*
 * Checks how an iPhone's granted accuracy is found, from the phone's own answer or, failing that,
 * from the width of the place.
 */
import { Capacitor } from '@capacitor/core';
import { PhonePosition } from './devicePosition';

const place = (accuracy: number) => ({ latitude: 45.5, longitude: -122.6, accuracy });

describe('on an iPhone', () => {
  beforeEach(() => void vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios'));
  afterEach(() => vi.restoreAllMocks());

  // Each width contradicts the answer, 3300 m with "full" and 12 m with "reduced", so the width
  // must not count here.
  it.each(['full', 'reduced'] as const)('the user allows what the phone says: %s', async (accuracy) => {
    const position = new PhonePosition({ granted: async () => ({ accuracy }) });
    expect(await position.grantedAccuracy(place(accuracy === 'full' ? 3300 : 12))).toBe(accuracy);
  });

  it('that does not say it, a place kilometres wide is only the area', async () => {
    // The default plugin has no implementation in a test and rejects.
    const position = new PhonePosition();
    expect(await position.grantedAccuracy(place(3300))).toBe('reduced');
    await expect(position.grantedAccuracy(place(65))).rejects.toThrow('not implemented');
  });
});
