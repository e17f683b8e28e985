import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { isAppRestricted } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { drawerEntries, leadsNowhere, type DrawerEntry } from '@/common/Frame/drawerEntries';
import { DrawerState } from '@/common/Frame/drawerState';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import type { SessionUser } from '@/wiring/sessionUser';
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
  private readonly history = inject(HistoryService);
  private readonly session = inject(LogOut);
  private readonly signedIn = inject(SignedInUser);

  /** Read anew for each screen, since rights may have changed meanwhile. */
  protected readonly user = computed((): SessionUser | null => {
    this.frame.navigationDisplay();
    return this.signedIn.find();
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
  private async goTo({ state, name }: DrawerEntry): Promise<void> {
    if (state === 'member.bids.select') await this.history.go(state, { selectedModule: name });
    else if (state) await this.history.go(state, {}, { reload: true });
  }
}
