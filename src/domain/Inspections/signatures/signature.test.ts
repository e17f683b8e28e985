/*
 * Compares a phone's UTC time with a server time that names no zone, which has to give the same
 * result in whatever zone the device is.
 */
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import type { InspectionSignatures } from '../inspectionSignaturesService';
import { signaturesIn } from './signature';

const signedBy = (cleanerName: string, cleanerTime: string) =>
  ({ cleanerName, cleanerTime }) as InspectionSignatures;

onPhonesAroundTheWorld(() => {
  // "soon" gives no usable difference, so the first record's signer stays.
  it.each([
    ['2024/05/10 09:30:00', 'Tom'],
    ['2024/05/10 08:30:00', 'Ann'],
    ['soon', 'Ann'],
  ])('of a signature on the phone and one of the server at %s, the last one counts', (time, name) => {
    const signatures = signaturesIn(signedBy('Ann', '2024-05-10T09:00:00.000Z'), signedBy('Tom', time));
    expect(signatures.Cleaner?.name).toBe(name);
  });
});
