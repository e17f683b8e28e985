/*
 * Creates an inspection from a template and opens it. The request passes through `CreateOnce`, so
 * if the opening fails, pressing "Create" again with the same input takes the id already received
 * and just tries to open it.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { CreateOnce } from '@/common/Forms/createOnce';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { IntervalService } from '@/domain/Alerts/intervalService';
import { InspectionService } from '@/domain/Inspections/inspectionService';

/** What "Create" does: the server makes the inspection, which then opens in place of this screen. */
@Injectable()
export class InspectionCreator {
  private readonly saving = inject(ScreenSave);
  private readonly online = inject(OnlineGuard);
  private readonly polls = inject(IntervalService);
  private readonly inspections = inject(InspectionService);
  private readonly history = inject(HistoryService);
  private readonly user = inject(SignedInUser).record;
  /**
   * Lives as long as this instance. A new one for every call would forget the first result and
   * create a second inspection.
   */
  private readonly once = new CreateOnce<string>();

  create(templateId: string, name: string): Promise<void> {
    // The default stands in for a missing value, not for null.
    const { employeeId, access_inspections_mobile: accessLimited = '0' } = this.user;
    const request = { templateId, name, ...this.inspections.asker(), employeeId, accessLimited };
    return this.saving.run({
      busyText: 'Processing',
      failureText: 'The inspection could not be created. Please try again.',
      // Runs before the write, so nothing is sent while offline.
      check: () => this.online.onlineOrNotice(),
      // Polling is paused inside `once.run`, around the request itself, so a repeat that sends
      // nothing doesn't pause it.
      write: () =>
        this.once.run(request, () =>
          this.polls.pauseDuring(() => this.inspections.createInspectionFromTemplate(request)),
        ),
      // Gets the id that `write` returned, whether new or remembered.
      leave: (inspectionId) => this.history.goToNoHistory('member.inspections.detail.info', { inspectionId }),
    });
  }
}
