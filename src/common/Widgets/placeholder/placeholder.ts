/*
 * Shows a fixed notice and, once during construction, gives the surrounding member frame a title
 * and its navigation. Icon and header both derive from the router state that is current at that
 * moment, so a later state change isn't followed.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { entryOpening } from '@/common/Frame/drawerEntries';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import { screenTitle } from './screenTitle';

/** Shown under the state of a screen that isn't built yet. */
@Component({
  selector: 'sv-placeholder',
  template: `
    <span class="sign"><sv-icon [name]="icon" /></span>
    <h2>Not here yet</h2>
    <p>This screen comes with a later version.</p>
  `,
  styleUrl: './placeholder.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Placeholder {
  private readonly globals = inject(UIRouterGlobals);
  private readonly state = this.globals.current.name ?? '';
  private readonly entry = entryOpening(this.state, this.globals.params['selectedModule']);

  /**
   * `schedule` marks a state without an entry; an entry that merely lacks an icon gets
   * `request_quote`. Field order matters: this reads `entry`, which reads `state`.
   */
  protected readonly icon = this.entry ? (this.entry.icon ?? 'request_quote') : 'schedule';

  constructor() {
    // With an empty history, a back arrow would lead to the login screen.
    const isFirst = Boolean(this.entry) || inject(HistoryService).getHistory().length === 0;
    // Outside a member frame the injection gives null, and no header is filled.
    inject(MemberFrame, { optional: true })?.fill({
      headerContent: { template: this.entry?.name ?? screenTitle(this.state) },
      navigationDisplay: { displayNav: isFirst, displayBack: !isFirst, selectedTab: this.entry?.key },
    });
  }
}
