import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { DeviceUntie } from '@/common/Alerts/deviceUntie';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { runOnce } from '@/common/Utils/runOnce';
import { deviceDataConst, userConst } from '@/wiring/storageKeys';

/** Log-out as the user asks for it: the phone first stops being this user's phone. */
@Injectable({ providedIn: 'root' })
export class LogOut {
  private readonly browser = inject(BrowserService);
  private readonly storage = inject(LocalStorageService);
  private readonly notices = inject(DeviceUntie);
  private readonly logout = inject(LogoutService);

  /** On a bad connection this takes a while, for which the frame is covered. */
  readonly logOut = runOnce(async () => {
    const user = this.storage.get(userConst);
    const device = this.storage.get(deviceDataConst);
    if (this.browser.isMobileApp() && user && device) {
      await this.notices.untie({ userAccessId: user.userAccessId, deviceId: device.id });
    }
    this.logout.logout();
    await this.logout.finished();
  });
}
