import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { statusFailureText } from '@/domain/Tasks/changeStatus/statusRules';
import type { TaskTime } from './taskTime';

/** Keeps the status of a ticket or an inspection that somebody is working on. */
@Injectable({ providedIn: 'root' })
export class StatusGuard {
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);

  /** Tells the user why when it gives false. A read that is still under way, or has failed, is no answer. */
  async isNobodyCheckedIn(time: PageLoad<TaskTime>): Promise<boolean> {
    if (time.busy() || time.state() === 'failed') {
      let isOnScreen = false;
      await this.saving.leaveAfter(
        () => time.reload(),
        () => (isOnScreen = true),
      );
      if (!isOnScreen) return false;
    }
    if (time.state() === 'failed') this.modals.openErrorModal(statusFailureText);
    else if (time.value()?.usersCheckedIn)
      this.modals.openErrorModal('Someone is Checked In<br>Status cannot be changed');
    else return true;
    return false;
  }
}
