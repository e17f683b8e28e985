import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { isAppRestricted } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { sameText } from '@/common/Utils/sameText';
import { Icon } from '@/common/Widgets/icon/icon';
import { SvMap } from '@/common/Widgets/map/map';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import type { AlertAction } from '@/domain/Alerts/alertFlags';
import type { DisplayedAlert } from '@/domain/Alerts/alertDisplay';
import { EmployeeAlertStatusService } from '@/domain/Alerts/employeeAlertStatusService';
import { SyncService } from '@/domain/Sync/syncService';
import { AlertLinks, alertLinksOf } from './alertLinks';
import { offsiteDistance } from './offsiteDistance';
import { offsiteMap } from './offsiteMap';

/** One alert. Opening it marks it as read, and every button of its header leaves it. */
@Component({
  selector: 'sv-alert-detail',
  templateUrl: './alertDetail.html',
  styleUrl: './alertDetail.scss',
  imports: [Icon, MatButton, SvMap],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlertsDetailController {
  private readonly params = inject(UIRouterGlobals).params;
  private readonly statuses = inject(EmployeeAlertStatusService);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);
  private readonly sync = inject(SyncService);
  private readonly user = inject(SignedInUser).record;
  private readonly users = inject(UsersService);

  protected readonly alert = this.params['alertData'] as DisplayedAlert;
  protected readonly opener = inject(AlertLinks);
  protected readonly links = alertLinksOf(this.alert, this.user);
  protected readonly isCheckOut = sameText(this.alert.onCheckOut, '1');
  protected readonly isOffsite = this.alert.alertType.includes('Offsite');
  protected readonly map = this.isOffsite ? offsiteMap(this.alert) : undefined;
  protected readonly distance = new PageLoad(async () => {
    if (!this.isOffsite) return '';
    const unitType = await this.users.getUnitType({ userId: this.user.userid });
    return offsiteDistance(Number(this.alert.distance), unitType);
  });
  protected readonly mapLabel = computed(() =>
    [this.isCheckOut ? 'Check Out' : 'Check In', this.distance.value(), 'away from the building'].join(' '),
  );

  constructor() {
    const isArchived = sameText(this.alert.isArchived, '1');
    inject(MemberFrame).fill({
      navigationDisplay: {
        innerText: isArchived ? 'Make Active' : 'Archive',
        class: 'leftText noWayBack',
        click: () => this.leaveWith(isArchived ? 'markActive' : 'markArchived'),
      },
      headerContent: isArchived ? {} : { template: 'Mark Unread', click: () => this.leaveWith('markUnread') },
      menuOption: { innerText: 'Save', click: () => this.leaveWith('markRead') },
    });
    if (this.map && !this.map.fence) inject(ModalService).openErrorModal('GeoFence not found');
    // Unread until the server knows better, which the list shows when it is next read.
    if (sameText(this.alert.isRead, '0')) void this.statuses.markRead({ id: this.alert.id });
  }

  private leaveWith(action: AlertAction): Promise<void> {
    return this.saving.run({
      write: () => this.statuses[action]({ id: this.alert.id }),
      leave: () => this.leaveAlert(),
      failureText: 'The alert could not be changed. Please try again.',
    });
  }

  private leaveAlert(): Promise<void> {
    return this.params['alertTrigger'] ? this.goToListPage() : this.history.goBack();
  }

  /** After a push notification, which skipped the sync of its sign-in. */
  private async goToListPage(): Promise<void> {
    void this.sync.sync(true);
    this.history.pushHistory({ name: 'member.home', params: {} });
    await this.history.goToNoHistory(
      isAppRestricted(this.user) ? 'member.schedules.schedule.list' : 'member.alerts.list',
    );
  }
}
