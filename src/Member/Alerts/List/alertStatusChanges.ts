import { inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { flagsAfter } from '@/domain/Alerts/alertFlags';
import type { EmployeeAlertView } from '@/domain/Alerts/employeeAlert';
import { EmployeeAlertStatusService } from '@/domain/Alerts/employeeAlertStatusService';
import { IntervalService } from '@/domain/Alerts/intervalService';
import { AlertGroups } from './alertGroups';
import type { AlertStatusOption } from './alertStatusOptions';

/** Marks and archives alerts in the list. A change shows at once, and is undone when the server refuses it. */
@Injectable()
export class AlertStatusChanges {
  private readonly service = inject(EmployeeAlertStatusService);
  private readonly list = inject(AlertGroups);
  private readonly polls = inject(IntervalService);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly user = inject(SignedInUser);

  /** The id of the alert whose options are uncovered. */
  readonly openRow = signal<string | undefined>(undefined);

  async change(alert: EmployeeAlertView, { label, action }: AlertStatusOption): Promise<void> {
    this.openRow.set(undefined);
    const after = { ...alert, ...flagsAfter[action] };
    const putBack = this.replace(alert, after.isArchived === alert.isArchived ? after : undefined);
    const result = await this.service[action]({ id: alert.id });
    if (result.outcome === 'failed') {
      putBack();
      this.online.showFailure(result.failure, `"${label}" failed. Please try again.`);
    } else if (result.outcome === 'queued') this.modals.openSaveModal('queued');
    else if (action !== 'markActive') {
      this.polls.runOnce('alerts');
      if (action === 'markArchived') await this.list.refresh();
    }
  }

  async archiveAll(): Promise<void> {
    if (!(await this.modals.openOkCancelModal('Archive All Alerts?').result)) return;
    const result = await this.service.archiveAll({ id: this.user.userAccessId });
    if (result.outcome === 'failed') {
      this.online.showFailure(result.failure, 'The alerts could not be archived. Please try again.');
    } else if (result.outcome === 'queued') this.modals.openSaveModal('queued');
    else {
      this.polls.runOnce('alerts');
      await this.list.reload();
    }
  }

  /** Without a new row, the alert leaves the list. */
  private replace(alert: EmployeeAlertView, by: EmployeeAlertView | undefined): () => void {
    const group = this.list.groups().find(({ items }) => items().some(({ id }) => id === alert.id));
    const set = (row?: EmployeeAlertView) =>
      group?.items.update((rows) => [...rows.filter(({ id }) => id !== alert.id), ...(row ? [row] : [])]);
    set(by);
    return () => set(alert);
  }
}
