import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { BottomMenuFigures } from '@/common/Frame/bottomMenuFigures';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { CheckChanges } from '@/common/Widgets/checkChanges/checkChanges';
import { Icon } from '@/common/Widgets/icon/icon';
import type { StateName } from '@/wiring/stateName';

/** Contacts and alerts that were opened beside the schedule have no other way back to it. */
const worksOffline: StateName = 'member.schedules.schedule.list';

@Component({
  selector: 'sv-bottom-menu',
  templateUrl: './bottomMenu.html',
  styleUrl: './bottomMenu.scss',
  imports: [CheckChanges, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BottomMenu {
  private readonly frame = inject(MemberFrame);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly globals = inject(UIRouterGlobals);

  protected readonly buttons = computed(() => Object.values(this.frame.buttons()));
  protected readonly alertCount = inject(BottomMenuFigures).alertCount;

  protected goToState(state: StateName): void {
    const current = this.globals.current.name;
    const mayOpen = state === worksOffline || this.online.onlineOrNotice();
    if (!mayOpen || current === state) return;
    const params = { fromButton: true };
    // From one of the bar's screens to another leaves no step on the way back, unless that would lead nowhere.
    const isBarScreen = this.buttons().some((button) => button.state === current);
    if (isBarScreen && this.history.getHistory().length) void this.history.goToNoHistory(state, params);
    else void this.history.go(state, params);
  }
}
