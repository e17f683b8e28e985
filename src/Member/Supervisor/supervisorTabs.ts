import { computed, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { isInside } from '@/common/Navigation/isInside';
import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';

const settings: TabMenuTab = { title: 'Settings', state: 'member.supervisor.settings', hasAccess: true };
const test: TabMenuTab = { title: 'Test', state: 'member.supervisor.contact', hasAccess: true };

/** The header and the tabs of the supervisor screens. */
@Injectable()
export class SupervisorTabs {
  private readonly frame = inject(MemberFrame);
  private readonly router = inject(UIRouterGlobals);
  readonly maySet = inject(SignedInUser).record.access_supervisor === '1';

  /** There is nothing to test while the staff aren't offered the contact. */
  readonly offersTest = signal(true);
  readonly shown = computed(() => (this.offersTest() ? [settings, test] : [settings]));

  /** For the constructor of each screen: the frame forgets its header at every change of screen. */
  fillHeader(): void {
    const isInSchedules = isInside(this.router.current.name, 'member.schedules');
    const isAlone = isInSchedules || this.router.params['fromButton'] === true;
    this.frame.fill({
      navigationDisplay: isAlone
        ? { displayBack: !isInSchedules }
        : { displayNav: true, selectedTab: 'supervisor' },
      tabSettings: { hideTabs: isAlone || !this.maySet },
    });
  }
}
