/*
 * Keeps a list of people whose bids can be picked, and the one picked. load first shows the user
 * alone, then asks the server who else has bids in the module and hands the answer to showViewed,
 * which restores an earlier choice. choose is the full way to select: it sets the signal,
 * remembers the id, writes both storage keys and emits the event. load must run before a choice
 * can be restored, since the people come from its answer.
 */
import { inject, Injectable, signal } from '@angular/core';
import { CrossUserAccessService } from '@/common/Account/crossUserAccessService';
import { SessionService } from '@/common/Account/sessionService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UserAccessService } from '@/common/Account/userAccessService';
import { AppEvents, type CrossUserEntry } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { sameText } from '@/common/Utils/sameText';
import { TabStorage } from '@/common/Utils/tabStorage';
import type { SessionUser } from '@/wiring/sessionUser';
import { selectedUserConst, viewUserConst } from '@/wiring/storageKeys';
import { entriesOf, moduleOf, pageOf, type Person } from './crossUserList';

/** Whose bids the user may look at, and whose are on show. Screens follow the event "selectedCrossUser". */
@Injectable()
export class CrossUsers {
  private readonly userAccess = inject(UserAccessService);
  private readonly crossAccess = inject(CrossUserAccessService);
  private readonly session = inject(SessionService);
  private readonly storage = inject(LocalStorageService);
  private readonly tab = inject(TabStorage);
  private readonly user = inject(SignedInUser);
  private readonly events = inject(AppEvents);

  readonly usersToAccess = signal<CrossUserEntry[]>([]);
  readonly selectedUser = signal<CrossUserEntry | null>(null);
  /**
   * Set by choose alone and kept across loads, so a choice can return after a change of trade.
   */
  private lastViewed: string | undefined;
  private loads = 0;

  /** For the trade that the header's right text names. */
  async load(rightText: string): Promise<void> {
    const user = this.user.find();
    if (!user) return;
    // Of two quick changes of trade only the last counts.
    const load = ++this.loads;
    // With no others given, the first entry is the user's own; the filter in ask relies on that
    // place too.
    const [own] = entriesOf(user, []);
    this.usersToAccess.set([own]);
    this.selectedUser.set(own);
    this.storage.set(selectedUserConst, own.accessId);

    const found = await this.ask(user, moduleOf(rightText));
    // A first load that answers after a second has begun holds 1 while loads is 2, so its answer
    // is dropped.
    if (!found || load !== this.loads) return;
    this.usersToAccess.set(found.listed);
    this.showViewed(found.viewable, found.viewUser);
  }

  choose(entry: CrossUserEntry): void {
    this.selectedUser.set(entry);
    this.lastViewed = entry.accessId;
    this.storage.set(viewUserConst, entry.accessId);
    this.storage.set(selectedUserConst, entry.accessId);
    this.events.emit('selectedCrossUser', entry);
  }

  private async ask(user: SessionUser, module: string) {
    try {
      // If either request fails, ask gives undefined and load leaves the user's own entry
      // standing.
      const [owners, viewUser] = await Promise.all([
        this.userAccess.getUsersWithModuleBids({ userId: user.userid, module }),
        this.session.getSessionKey('viewUser'),
      ]);
      const seesAll = user.role === 'master' || user.role === 'admin';
      // A master or admin may view each owner in the answer; others only the people granted to
      // them, which is nobody if that request fails.
      const others = seesAll ? Object.values(owners) : await this.granted(user.userAccessId, module);
      const viewable = entriesOf(user, others);
      // With viewable ids 5 (own), 7 and 9, and owners holding only 9, listed is 5 and 9. 7 stays
      // in viewable, so an earlier choice of 7 can still be restored.
      const listed = viewable.filter(({ accessId }, index) => index === 0 || accessId in owners);
      return { viewable, listed, viewUser: this.ofThisTab(parseId(viewUser)) };
    } catch {
      return undefined; // The user's own bids are there all the same.
    }
  }

  private ofThisTab(viewUser: string | undefined): string | undefined {
    const isOther = viewUser && this.tab.ofAnotherTab(viewUserConst.name) === viewUser;
    // An id that matches another tab's gives way to the one in storage, or to none if storage is
    // empty.
    return isOther ? (this.storage.get(viewUserConst) ?? undefined) : viewUser;
  }

  private async granted(userAccessId: string, module: string): Promise<Person[]> {
    try {
      const rows = await this.crossAccess.getUsersToAccess_byPage({ userAccessId, page: pageOf(module) });
      return rows.map(({ userToAccessId, ...name }) => ({ userAccessId: userToAccessId, ...name }));
    } catch (error) {
      console.error('Error: there was a problem getting the cross user access data', error);
      return [];
    }
  }

  /** Goes on with the user chosen earlier, here, on another screen or on the web site. */
  private showViewed(viewable: readonly CrossUserEntry[], viewUser: string | undefined): void {
    // Searching only viewable keeps an id the user has no access to from being selected.
    const find = (id?: string) => (id ? viewable.find(({ accessId }) => sameText(accessId, id)) : undefined);
    const inSession = find(viewUser);
    if (inSession) {
      this.choose(inSession);
    } else {
      const earlier = find(this.lastViewed);
      if (!earlier) return;
      this.selectedUser.set(earlier);
      this.events.emit('selectedCrossUser', earlier);
    }
  }
}

/** The session answers JSON; a reply that isn't names nobody. */
function parseId(reply: string): string | undefined {
  try {
    const id: unknown = JSON.parse(reply);
    // The replies 12 and "12" both give the text 12; null, an object or a boolean gives undefined.
    return typeof id === 'string' || typeof id === 'number' ? String(id) : undefined;
  } catch {
    return undefined;
  }
}
