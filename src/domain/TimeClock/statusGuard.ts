import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { statusFailureText } from '@/domain/Tasks/changeStatus/statusRules';
import type { TaskTime } from './taskTime';
import { TimeClock } from './timeClock';

/** What has to be known before the status of a ticket or an inspection changes. It tells the user why on false. */
@Injectable({ providedIn: 'root' })
export class StatusGuard {
  private readonly clock = inject(TimeClock);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);

  async isNobodyCheckedIn(time: PageLoad<TaskTime>): Promise<boolean> {
    // A check-in shows before the server has it, and then reads the time again.
    await this.clock.settled();
    if (!(await this.isKnown(time))) return false;
    const isFree = !time.value()?.usersCheckedIn;
    if (!isFree) this.modals.openErrorModal('Someone is Checked In<br>Status cannot be changed');
    return isFree;
  }

  /** A read that is still under way, or has failed, is no answer. */
  async isKnown(load: Pick<PageLoad<unknown>, 'busy' | 'state' | 'reload'>): Promise<boolean> {
    if (load.busy() || load.state() === 'failed') {
      let isOnScreen = false;
      await this.saving.leaveAfter(
        () => load.reload(),
        () => (isOnScreen = true),
      );
      if (!isOnScreen) return false;
    }
    const isKnown = load.state() !== 'failed';
    if (!isKnown) this.modals.openErrorModal(statusFailureText);
    return isKnown;
  }
}
