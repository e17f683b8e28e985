/*
 * Keeps the state of the top menu: whether it shows, the links that a page has put into it, and
 * the user it is for. Loading the user also resets the menu, and happens on construction unless
 * the login screen is showing. The two setters change their signal before they send an app event,
 * so a listener that calls the getter reads the new value.
 */
import { inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { PageAddress } from '@/common/Utils/pageAddress';
import type { ListMenuOption } from '@/common/Widgets/listMenu/listMenuOption';
import type { SessionUser } from '@/wiring/sessionUser';
import { mobileAppConst } from '@/wiring/storageKeys';

export interface MenuLink {
  text?: string;
  address?: string;
  state?: string;
  params?: Record<string, unknown>;
  /** The page's own back link shall lead to the screen now showing. */
  refer?: boolean;
}

/** Makes a page of the web site offer a way back to the app's screens. */
const wayBack = { backToApp: true };

const companyAccount: MenuLink = {
  text: 'Account',
  address: '/Sparvik/#/member/account/company',
  refer: true,
};
const ownAccount: MenuLink = {
  text: 'Account',
  address: '/Sparvik/#/member/account-limited/',
  state: 'member.accountlimited',
  params: wayBack,
  refer: false,
};

/** The top menu of the web site, for the screens that it shares with the app. The states named are the site's. */
@Injectable({ providedIn: 'root' })
export class MenuService {
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly signedIn = inject(SignedInUser);
  private readonly events = inject(AppEvents);
  private readonly page = inject(PageAddress);

  private user: SessionUser | null = null;
  private readonly showMenu = signal(false);
  private readonly pageLinks = signal<MenuLink[]>([]);
  expandMenu = false;
  accountLink: MenuLink = {};

  constructor() {
    // When built on the login screen, the service has no user until `setUserData` is called.
    if (!this.states.is('authenticate.login')) this.setUserData();
  }

  setUserData(): void {
    this.user = this.signedIn.find();
    this.accountLink = this.isPhoneApp() ? {} : companyAccount;
    // Sets the signals directly, so this reset sends neither `menuBroadcast` nor `linksBroadcast`.
    this.pageLinks.set([]);
    this.showMenu.set(true);
    this.expandMenu = false;
  }

  setShowMenu(setting: boolean): void {
    this.showMenu.set(setting);
    this.events.emit('menuBroadcast');
  }

  getShowMenu(): boolean {
    return this.showMenu();
  }

  setMenuLinks(links: unknown): void {
    // Only the outer array is checked; the entries are taken as they come.
    this.pageLinks.set(Array.isArray(links) ? (links as MenuLink[]) : []);
    this.events.emit('linksBroadcast');
  }

  getMenuLinks(): MenuLink[] {
    return this.pageLinks();
  }

  getExpandMenu(): boolean {
    return this.expandMenu;
  }

  /** Only the owner gets to the company's account. */
  checkAccountLink(): MenuLink {
    if (this.isPhoneApp()) return {};
    // The case of the role doesn't matter: "Master" and "master" both get the company's link.
    // Without a user the comparison is with undefined, so the limited link is given.
    return this.user?.role.toLowerCase() === 'master' ? companyAccount : ownAccount;
  }

  getMenuOptions(): ListMenuOption[] {
    // Goes nowhere by itself: an entry with this action only puts its label into the menu.
    const suppliedByPage = () => true;
    const actions = {
      Settings: () => this.states.go('member.preferences.landing'),
      Account: () => this.states.go('member.account.company', wayBack),
      Coaching: () => this.states.go('member.coaching'),
      'Bid Form': suppliedByPage,
      Consumable: suppliedByPage,
      'Contact Us': () => this.page.leaveFor('/contact_us.php'),
    };
    // The options come in the order in which the labels are written above.
    return Object.entries(actions).map(([label, action]) => ({ label, action, show: () => true }));
  }

  private isPhoneApp(): boolean {
    return this.storage.get(mobileAppConst) === 'Y';
  }
}
