import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { DeviceUntie } from '@/common/Alerts/deviceUntie';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { deviceDataConst, userConst } from '@/wiring/storageKeys';

/** Log-out as the user asks for it: the phone first stops being this user's phone. */
@Injectable({ providedIn: 'root' })
export class LogOut {
  private readonly browser = inject(BrowserService);
  private readonly storage = inject(LocalStorageService);
  private readonly notices = inject(DeviceUntie);
  private readonly logout = inject(LogoutService);

  async logOut(): Promise<void> {
    const user = this.storage.get(userConst);
    const device = this.storage.get(deviceDataConst);
    if (this.browser.isMobileApp() && user && device) {
      await this.notices.untie({ userAccessId: user.userAccessId, deviceId: device.id });
    }
    this.logout.logout();
  }
}
