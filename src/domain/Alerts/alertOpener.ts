/*
 * Signs the user in with the stored credentials, fetches the alert behind a tapped notice and
 * shows it on its detail screen. `load` does the checks and requests and yields undefined when one
 * of them says no; `open` treats a thrown error the same way. `open` then removes the
 * "incomingAlert" entry and either goes to the alert or, if the login screen is still showing,
 * restarts that screen. On other screens a failed attempt changes nothing.
 */
import { inject, Injectable } from '@angular/core';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { StoredCredential } from '@/common/Account/storedCredential';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { incomingAlertConst } from '@/wiring/storageKeys';
import { displayAlert, type DisplayedAlert } from './alertDisplay';
import { AlertPreferencesReader } from './alertPreferencesReader';
import { EmployeeAlertService } from './employeeAlertService';
import { EmployeeAlertStatusService } from './employeeAlertStatusService';

/** Opens the alert of a tapped notice. Whatever stands in the way ends the attempt without a word. */
@Injectable({ providedIn: 'root' })
export class AlertOpener {
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);
  private readonly network = inject(NetworkService);
  private readonly history = inject(HistoryService);
  private readonly screen = inject(CurrentScreen);
  private readonly changes = inject(CheckChangesService);
  private readonly credentials = inject(StoredCredential);
  private readonly authenticate = inject(AuthenticateService);
  private readonly statuses = inject(EmployeeAlertStatusService);
  private readonly alerts = inject(EmployeeAlertService);
  private readonly preferences = inject(AlertPreferencesReader);

  /** Until it ends, "incomingAlert" keeps the login screen waiting and the sign-in from starting a sync. */
  async open(alertStatusId: string): Promise<void> {
    // Swallowing the error here guarantees that the next line runs, whatever failed.
    const alertData = await this.load(alertStatusId).catch(() => undefined);
    // Has to come before `reload`: the login screen waits while this entry exists, so opened anew
    // it would wait again.
    this.storage.remove(incomingAlertConst);

    if (alertData) {
      // The user may have been typing when the notice came.
      if (!(await this.changes.mayInterrupt())) return;
      await this.history.go('member.alerts.detail', { alertData, alertTrigger: true });
    } else if (this.screen.isInside('authenticate.login')) {
      // Opened anew, it signs in by itself.
      await this.history.reload();
    }
  }

  /**
   * Goes from the cheapest check to the dearest: local data first, then the sign-in, then the
   * right to see the alert, and the alert itself last. A failed step spares the requests after it.
   */
  private async load(alertStatusId: string): Promise<DisplayedAlert | undefined> {
    const user = this.user.find();
    const { username, password } = await this.credentials.read();
    if (!this.network.isOnline() || !user || !password) return undefined;

    const { userAccessId } = user;
    const { state } = await this.authenticate.completeLogin(username, password, true);
    if (!state) return undefined;
    const { accessCheck } = await this.statuses.checkAlertAccess({ alertStatusId, userAccessId });
    // Compared as text, so both 1 and "1" grant access.
    if (!sameText(accessCheck, 1)) return undefined;

    // Neither request needs the other's answer, so they run together. If one rejects, `load`
    // rejects and no half-formatted alert is shown.
    const [alert, preferences] = await Promise.all([
      this.alerts.getAlertByAlertStatusId({ alertStatusId, userAccessId }),
      this.preferences.read(),
    ]);
    return displayAlert(alert, preferences);
  }
}
