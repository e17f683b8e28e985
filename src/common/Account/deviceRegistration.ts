import { inject, Injectable } from '@angular/core';
import { DeviceUntie } from '@/common/Alerts/deviceUntie';
import { EmployeeAlertStatusService } from '@/common/Alerts/employeeAlertStatusService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { deviceDataConst, userConst } from '@/wiring/storageKeys';
import { UserAccessService } from './userAccessService';

/** Sends this device the notices of the signed-in user, and the number for the app's icon. */
@Injectable({ providedIn: 'root' })
export class DeviceRegistration {
  private readonly storage = inject(LocalStorageService);
  private readonly users = inject(UserAccessService);
  private readonly alerts = inject(EmployeeAlertStatusService);
  private readonly formerUser = inject(DeviceUntie);

  async register(): Promise<void> {
    const user = this.storage.get(userConst);
    const device = this.storage.get(deviceDataConst);
    if (!user || !device) return;
    const { userAccessId } = user;
    await this.formerUser.finish(userAccessId);
    const { outcome } = await this.users.updateDeviceInfo({
      userAccessId,
      deviceId: device.id,
      isFCM: device.isFCM,
    });
    if (outcome === 'saved') await this.alerts.pushUnreadAlertCount({ userAccessId });
  }
}
