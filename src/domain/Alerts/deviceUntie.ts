import { inject, Injectable } from '@angular/core';
import { UserAccessService, type DeviceOwner } from '@/common/Account/userAccessService';
import { KEEPS_SESSION } from '@/common/Requests/requestContext';
import { NetworkService } from '@/common/Utils/networkService';
import { SecureStore } from '@/device/secureStore';
import { EmployeeAlertStatusService } from './employeeAlertStatusService';

const noteName = 'deviceToUntie';

/**
 * Stops a user's notices on this phone. A log-out without a connection can't tell the server, and the offline
 * queue would tell it too late: after the next sign-in has tied the phone again. So a note is kept that outlives
 * the log-out.
 */
@Injectable({ providedIn: 'root' })
export class DeviceUntie {
  private readonly users = inject(UserAccessService);
  private readonly alerts = inject(EmployeeAlertStatusService);
  private readonly network = inject(NetworkService);
  private readonly notes = inject(SecureStore);

  /** At a log-out that the user asked for. Never rejects, since nothing may keep them signed in. */
  async untie(owner: DeviceOwner): Promise<void> {
    try {
      await this.notes.set(noteName, JSON.stringify(owner)).catch(() => undefined);
      if (!this.network.isOnline()) return;
      // The number on the app's icon is this user's, too.
      await this.alerts.pushUnreadAlertCount({ userAccessId: owner.userAccessId, clearBadge: true });
      await this.send(owner);
    } catch (error) {
      console.error('The phone may still get notices', error);
    }
  }

  /** Before the phone is tied to whoever signs in now. */
  async finish(userAccessId: string): Promise<void> {
    const note = await this.notes.get(noteName).catch(() => null);
    if (!note) return;
    const owner = JSON.parse(note) as DeviceOwner;
    // The same user again: their notices are wanted.
    if (owner.userAccessId === userAccessId) await this.notes.remove(noteName);
    else await this.send(owner);
  }

  private async send(owner: DeviceOwner): Promise<void> {
    // The next user may not be allowed to, and stays signed in all the same.
    const { outcome } = await this.users.removeDeviceInfo(owner, { flags: [KEEPS_SESSION] });
    if (outcome === 'saved') await this.notes.remove(noteName);
  }
}
