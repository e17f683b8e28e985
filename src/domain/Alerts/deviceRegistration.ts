/*
 * Ties this device to the signed-in user on the server, then has the unread count sent. An untying
 * left over from an earlier user is dealt with first.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UserAccessService } from '@/common/Account/userAccessService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { deviceDataConst } from '@/wiring/storageKeys';
import { DeviceUntie } from './deviceUntie';
import { EmployeeAlertStatusService } from './employeeAlertStatusService';

/** Sends this device the notices of the signed-in user, and the number for the app's icon. */
@Injectable({ providedIn: 'root' })
export class DeviceRegistration {
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);
  private readonly users = inject(UserAccessService);
  private readonly alerts = inject(EmployeeAlertStatusService);
  private readonly formerUser = inject(DeviceUntie);

  async register(): Promise<void> {
    const user = this.user.find();
    const device = this.storage.get(deviceDataConst);
    // Without a signed-in user or stored device data there is nothing to tie, and the call ends
    // quietly.
    if (!user || !device) return;
    const { userAccessId } = user;
    // Must be awaited before the update below: sent later, the leftover removal could untie the
    // phone that was just registered.
    await this.formerUser.finish(userAccessId);
    const { outcome } = await this.users.updateDeviceInfo({
      userAccessId,
      deviceId: device.id,
      isFCM: device.isFCM,
    });
    // Any other outcome means the server has not confirmed the device, so no count is requested.
    if (outcome === 'saved') await this.alerts.pushUnreadAlertCount({ userAccessId });
  }
}
