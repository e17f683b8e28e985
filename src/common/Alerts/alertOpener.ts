/*
 * Leads from a tapped notice to the alert's detail screen by signing in again with the stored
 * credential, checking access to the alert and fetching it together with the user's time
 * preferences. `open` guards the attempt, sets a storage flag for its duration and decides where
 * to go; `load` does the requests and yields undefined when login or access is refused. Failures
 * in `load` end the same way as a refusal.
 */
import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/angular';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { StoredCredential, type Credential } from '@/common/Account/storedCredential';
import { UsersService } from '@/common/Account/usersService';
import { EmployeeTimePrefsService } from '@/common/Time/employeeTimePrefsService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import type { SessionUser } from '@/wiring/sessionUser';
import { incomingAlertConst, userConst } from '@/wiring/storageKeys';
import { displayAlert, type DisplayedAlert } from './alertDisplay';
import { EmployeeAlertService } from './employeeAlertService';
import { EmployeeAlertStatusService } from './employeeAlertStatusService';

/** Opens the alert of a tapped notice. Whatever stands in the way ends the attempt without a word. */
@Injectable({ providedIn: 'root' })
export class AlertOpener {
  private readonly storage = inject(LocalStorageService);
  private readonly network = inject(NetworkService);
  private readonly states = inject(StateService);
  private readonly credentials = inject(StoredCredential);
  private readonly authenticate = inject(AuthenticateService);
  private readonly statuses = inject(EmployeeAlertStatusService);
  private readonly alerts = inject(EmployeeAlertService);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly users = inject(UsersService);

  async open(alertStatusId: string): Promise<void> {
    const user = this.storage.get(userConst);
    const credential = await this.credentials.read();
    // Needs a network, a stored user and a stored password, as the login below runs without asking
    // for anything. Nothing has been set yet, so returning here leaves no flag behind.
    if (!this.network.isOnline() || !user || !credential.password) return;

    // Meanwhile the login screen waits, and no sign-in starts a sync.
    this.storage.set(incomingAlertConst, 'true');
    // The catch makes sure that the next line runs after a failure too; otherwise the flag would
    // stay set.
    const alertData = await this.load(alertStatusId, user, credential).catch(() => undefined);
    this.storage.remove(incomingAlertConst);

    if (alertData) await this.states.go('member.alerts.detail', { alertData, alertTrigger: true });
    else if (this.states.is('authenticate.login')) {
      // Opened anew, it signs in by itself.
      await this.states.reload();
    }
  }

  private async load(
    alertStatusId: string,
    { userAccessId, userid }: SessionUser,
    { username, password }: Credential,
  ): Promise<DisplayedAlert | undefined> {
    // The login comes first, and the later requests are made only once it has given a state.
    const { state } = await this.authenticate.completeLogin(username, password, true);
    if (!state) return undefined;
    const { accessCheck } = await this.statuses.checkAlertAccess({ alertStatusId, userAccessId });
    if (!sameText(accessCheck, 1)) return undefined;

    // None of these needs another's answer, so they run side by side. One that fails rejects the
    // whole load, and no alert is shown with half of its preferences.
    const [{ phpTimeZone: timeZone }, alert, workday, datePref] = await Promise.all([
      this.calendar.getUserPrefs({ userAccess_id: userAccessId }),
      this.alerts.getAlertByAlertStatusId({ alertStatusId, userAccessId }),
      this.timePrefs.getWorkday({ userId: userid, userAccessId }),
      this.users.getInspectionsDatePref(),
    ]);
    // With a work day from "04:00:00", an alert created at 02:00 in the user's zone is shown as
    // belonging to the day before.
    return displayAlert(alert, { timeZone, datePref, workday });
  }
}
