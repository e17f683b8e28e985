import type { Records } from '../store/records.ts';
import { device } from '../tables/site/tables.ts';

/** Which phones get whose push notifications. */
export class Devices {
  constructor(private readonly records: Records) {}

  /** One phone, one user: the notifications of whoever had it before stop. */
  register(accessId: string, deviceId: unknown, isFCM: unknown) {
    this.records.remove(device, { deviceId });
    this.records.create(device, { deviceId, isFCM, accessId });
  }

  unregister(accessId: string, deviceId: unknown) {
    this.records.remove(device, { deviceId, accessId });
  }

  of(accessId: string): string[] {
    return this.records.find(device, { accessId }).map(({ deviceId }) => String(deviceId));
  }
}
