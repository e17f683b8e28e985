import { inject, Injectable } from '@angular/core';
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

  async register(): Promise<void> {
    const user = this.storage.get(userConst);
    const device = this.storage.get(deviceDataConst);
    if (!user || !device) return;
    const { userAccessId } = user;
    const { outcome } = await this.users.updateDeviceInfo({
      userAccessId,
      deviceId: device.id,
      isFCM: device.isFCM,
    });
    if (outcome === 'saved') await this.alerts.pushUnreadAlertCount({ userAccessId });
  }
}
