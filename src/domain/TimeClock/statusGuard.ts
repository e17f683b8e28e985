import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { NetworkService } from '@/common/Utils/networkService';
import type { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { statusFailureText } from '@/domain/Tasks/changeStatus/statusRules';
import type { TaskTime } from './taskTime';
import { TimeClock } from './timeClock';

type Load = Pick<PageLoad<unknown>, 'busy' | 'state' | 'reload'>;

/** What has to be known before the status of a ticket or an inspection changes. It tells the user why on false. */
@Injectable({ providedIn: 'root' })
export class StatusGuard {
  private readonly clock = inject(TimeClock);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);
  private readonly network = inject(NetworkService);

  async isNobodyCheckedIn(time: PageLoad<TaskTime>): Promise<boolean> {
    // A check-in shows before the server has it, and then reads the time again.
    await this.clock.settled();
    if (!(await this.isKnown(time))) return false;
    // Whoever was checked in may have left since, or was checked out elsewhere.
    const mayHaveLeft = time.value()?.usersCheckedIn && !this.network.isOfflineApp();
    if (mayHaveLeft && !(await this.readAgain(time))) return false;
    const isFree = !time.value()?.usersCheckedIn;
    if (!isFree) this.modals.openErrorModal('Someone is Checked In<br>Status cannot be changed');
    return isFree;
  }

  /** A read that is still under way, or has failed, is no answer. */
  async isKnown(load: Load): Promise<boolean> {
    return load.busy() || load.state() === 'failed' ? this.readAgain(load) : true;
  }

  private async readAgain(load: Load): Promise<boolean> {
    let isOnScreen = false;
    await this.saving.leaveAfter(
      () => load.reload(),
      () => (isOnScreen = true),
    );
    if (!isOnScreen) return false;
    const isKnown = load.state() !== 'failed';
    if (!isKnown) this.modals.openErrorModal(statusFailureText);
    return isKnown;
  }
}
