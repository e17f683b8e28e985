import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { runOnce } from '@/common/Utils/runOnce';
import { DeviceUntie } from '@/domain/Alerts/deviceUntie';
import { deviceDataConst } from '@/wiring/storageKeys';

/** Log-out as the user asks for it: the phone first stops being this user's phone. */
@Injectable({ providedIn: 'root' })
export class LogOut {
  private readonly browser = inject(BrowserService);
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);
  private readonly notices = inject(DeviceUntie);
  private readonly logout = inject(LogoutService);

  /** On a bad connection this takes a while, for which the frame is covered. */
  readonly logOut = runOnce(async () => {
    this.logout.logoutAfter(() => this.untieDevice());
    await this.logout.finished();
  });

  private async untieDevice(): Promise<void> {
    const user = this.user.find();
    const device = this.storage.get(deviceDataConst);
    if (this.browser.isMobileApp() && user && device) {
      await this.notices.untie({ userAccessId: user.userAccessId, deviceId: device.id });
    }
  }
}
