import { inject, Injectable } from '@angular/core';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { LoggerService } from '@/common/Utils/loggerService';
import { runOnce } from '@/common/Utils/runOnce';
import { CheckOutDialog } from '@/domain/TimeClock/checkOut/checkOutDialog';
import { CompletionOffer, type StatusDatePrefs } from '@/domain/TimeClock/completionOffer';
import { hasRealTaskType, type OpenTimesheet } from '@/domain/TimeClock/employeeTimesheet';

/** What a tap on "Check In" or "Check Out" among the timesheets does. */
@Injectable()
export class ClockControl {
  private readonly guard = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);
  private readonly logger = inject(LoggerService);
  private readonly completion = inject(CompletionOffer);
  private readonly dialog = inject(CheckOutDialog);

  /** True when the clock may have changed, so that the list has to ask the server. */
  readonly checkInOut = runOnce(async (timesheet: OpenTimesheet | null, prefs: StatusDatePrefs) => {
    if (!this.guard.onlineOrNotice()) return false;
    this.logger.trace('SCHEDULES - CHECK IN / OUT CLICKED');
    try {
      const [ask] = await this.saving.readFirst(() =>
        Promise.all([this.prepareOffer(timesheet, prefs), this.dialog.fetch()]),
      );
      await ask?.();
    } catch (error) {
      if (!(error instanceof DialogDismissed))
        await this.modals.openConfirmModal('An Error Occured. Please try again.');
      return false;
    }
    this.logger.trace('CHECK IN/OUT SHOW MODAL via SCHEDULES');
    return this.dialog.open(timesheet);
  });

  /** The last one who leaves a task is asked whether it is completed. */
  private async prepareOffer(timesheet: OpenTimesheet | null, prefs: StatusDatePrefs) {
    if (!hasRealTaskType(timesheet) || !timesheet.taskTypeId) return undefined;
    const { taskType, taskTypeId } = timesheet;
    if ((await this.completion.countPeople({ taskType, taskTypeId })) > 1) return undefined;
    this.logger.trace(`CHECK OUT ${taskType === 'Ticket' ? 'TICKET' : 'INSPECTIONS'} via SCHEDULES`);
    // A task that can't be read right now keeps nobody checked in.
    const follow = (work: () => Promise<void>) => this.saving.readFirst(work);
    return this.completion.prepare({ taskType, taskTypeId }, prefs, follow).catch(() => undefined);
  }
}
