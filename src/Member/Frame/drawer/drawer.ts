import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { StateService } from '@uirouter/angular';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { drawerEntries, isAppRestricted, leadsNowhere, type DrawerEntry } from '@/common/Frame/drawerEntries';
import { DrawerState } from '@/common/Frame/drawerState';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { Icon } from '@/common/Widgets/icon/icon';
import type { SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { focusWhileOpen } from './focusWhileOpen';
import { LogOut } from './logOut';

/** How long the menu waits for the chosen screen, so that the page slides back with it already there. */
const patience = 300;

/** The main menu: the areas that the user may reach. */
@Component({
  selector: 'sv-drawer',
  templateUrl: './drawer.html',
  styleUrl: './drawer.scss',
  imports: [Icon],
  host: {
    '[attr.role]': "drawer.isOpen() ? 'dialog' : null",
    'aria-label': 'Menu',
    '(document:keydown.escape)': 'escape($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Drawer {
  private readonly frame = inject(MemberFrame);
  protected readonly drawer = inject(DrawerState);
  private readonly online = inject(OnlineGuard);
  private readonly states = inject(StateService);
  private readonly session = inject(LogOut);
  private readonly storage = inject(LocalStorageService);

  /** Read anew for each screen, since rights may have changed meanwhile. */
  protected readonly user = computed((): SessionUser | null => {
    this.frame.navigationDisplay();
    return this.storage.get(userConst);
  });
  protected readonly initials = computed(() =>
    [this.user()?.firstName, this.user()?.lastName].map((name) => name?.at(0)).join(''),
  );
  private readonly entries = computed(() => drawerEntries(this.user()));
  protected readonly mainEntries = computed(() => this.entries().filter((entry) => !entry.isSubOption));
  protected readonly subOptions = computed(() => this.entries().filter((entry) => entry.isSubOption));

  /** Where the user is… */
  private readonly active = computed(() => {
    const key = this.frame.navigationDisplay().selectedTab;
    return isAppRestricted(this.user()) ? undefined : this.entries().find((entry) => entry.key === key);
  });
  /** …or is about to be. */
  private readonly chosen = signal<DrawerEntry | undefined>(undefined);
  protected readonly marked = computed(() => (this.chosen() ?? this.active())?.key);

  protected readonly isSubMenuOpen = linkedSignal(() => Boolean(this.active()?.isSubOption));

  constructor() {
    focusWhileOpen(this.drawer.isOpen);
  }

  /** A message that lies over the menu keeps its keys. */
  protected escape(event: Event): void {
    if (!(event.target as Element).closest?.('.cdk-overlay-container')) this.drawer.close();
  }

  protected tabAction(entry: DrawerEntry): void {
    if (entry.key === 'bids') this.isSubMenuOpen.update((open) => !open);
    else if (entry.key === 'logout') this.leave(entry);
    else if (entry.key === this.active()?.key) this.drawer.close();
    else if (!entry.offlineAccess && !this.online.onlineOrNotice()) this.refuse(entry);
    else if (!leadsNowhere(entry, this.user())) void this.navigate(entry);
  }

  /** No trade opens without a connection, so the sub menu makes room for what does. */
  private refuse({ isSubOption }: DrawerEntry): void {
    if (isSubOption) this.isSubMenuOpen.set(false);
  }

  private leave(entry: DrawerEntry): void {
    this.chosen.set(entry);
    this.drawer.close();
    void this.session.logOut();
  }

  private async navigate(entry: DrawerEntry): Promise<void> {
    this.chosen.set(entry);
    await Promise.race([this.goTo(entry), new Promise((resolve) => setTimeout(resolve, patience))]);
    this.drawer.close();
    this.chosen.set(undefined);
  }

  /** The bid list takes its trade's name. Every other area starts afresh, the frame included. */
  private async goTo({ state = '', name }: DrawerEntry): Promise<void> {
    try {
      if (state.includes('member.bids')) await this.states.go(state, { selectedModule: name });
      else await this.states.go(state, {}, { reload: true });
    } catch {
      // The router reports what went wrong; the menu closes and the screen stays.
    }
  }
}
