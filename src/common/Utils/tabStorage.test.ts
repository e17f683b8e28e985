/*
 * Plays several browser tabs within one page. Each `Tab` keeps its own contents of session storage
 * and puts them in place for every access, while local storage is shared by all of them. Direct
 * writes to local storage stand for the web site's pages or a sign-in.
 */
import { Injector } from '@angular/core';
import {
  bidsConst,
  customerConst,
  historyConst,
  passResetConst,
  recipientConst,
  viewUserConst,
  type StorageKey,
} from '@/wiring/storageKeys';
import { LocalStorageService } from './localStorageService';
import { TabStorage } from './tabStorage';

const [harbor, hilltop, maple] = ['Harbor', 'Hilltop', 'Maple'].map((name) => ({ id: name, name }));

/** A browser tab with the app in it. Session storage is its own, and in place only while something happens there. */
class Tab {
  private app!: Injector;

  constructor(private own: Record<string, string> = {}) {
    this.load('navigate');
  }

  /**
   * A new injector makes new services, as a page load does. They are created on demand, so
   * TabStorage is asked for at once: its constructor has to run with this kind of navigation and
   * this tab's session storage.
   */
  load(how: 'navigate' | 'reload'): void {
    vi.spyOn(performance, 'getEntriesByType').mockReturnValue([{ type: how } as never]);
    this.app = Injector.create({ providers: [TabStorage, LocalStorageService] });
    this.use(() => this.app.get(TabStorage));
  }

  /** Goes to a page of the web site, which does something to local storage, and back. */
  visitSite(page: () => void): void {
    this.use(() => this.app.get(TabStorage).giveToSite());
    page();
    this.load('navigate');
  }

  get = <T>(key: StorageKey<T>) => this.use((storage) => storage.get(key));
  set = <T>(key: StorageKey<T>, value: T) => this.use((storage) => storage.set(key, value));
  /**
   * Both tabs start from the same object but drift apart, since `use` replaces `own` and never
   * changes it.
   */
  duplicate = () => new Tab(this.own);

  /**
   * `act` has to be synchronous: what it leaves in session storage is copied back as soon as it
   * returns.
   */
  use<T>(act: (storage: LocalStorageService) => T): T {
    sessionStorage.clear();
    Object.assign(sessionStorage, this.own);
    const result = act(this.app.get(LocalStorageService));
    this.own = { ...sessionStorage };
    return result;
  }
}

/**
 * Changes only the shared user. A tab takes note of its owner when it loads or writes.
 */
const signIn = (userAccessId: string) => localStorage.setItem('user', JSON.stringify({ userAccessId }));

describe('a browser tab', () => {
  beforeEach(() => signIn('12'));

  it('goes on with what it has open, whatever another one opens', () => {
    const first = new Tab();
    first.set(customerConst, harbor);
    const second = first.duplicate();
    second.set(customerConst, hilltop);
    second.set(historyConst, []);
    expect([first, second].map((tab) => tab.get(customerConst))).toEqual([harbor, hilltop]);
    // A reload skips `takeFromSite` and a navigation runs it, yet neither may bring in what the
    // second tab wrote.
    for (const how of ['reload', 'navigate'] as const) {
      first.load(how);
      expect([first.get(customerConst), first.get(historyConst)]).toEqual([harbor, null]);
    }
    // As one that a link opens, or the first one after a sign-in on the web site.
    expect(new Tab().get(customerConst)).toEqual(hilltop);
  });

  it('gives its own to the web site, and takes what that has changed', () => {
    const [first, second] = [new Tab(), new Tab()];
    first.set(bidsConst, { carpet: { id: '1' } });
    first.set(recipientConst, { email: 'a@b.example', source: 'cust' });
    // Local storage now holds id 2, the last one written. Leaving for the site must put the first
    // tab's id 1 back, and remove `viewUser`, which the first tab doesn't have.
    second.set(bidsConst, { carpet: { id: '2' } });
    second.set(viewUserConst, '30');

    first.visitSite(() => {
      // The site has its ids from the database.
      localStorage.setItem('user', '{"userAccessId":12}');
      expect([localStorage.getItem('bids'), localStorage.getItem('viewUser')]).toEqual([
        '{"carpet":{"id":"1"}}',
        null,
      ]);
      // This comes from the app, not from the site, so the first tab must not pick it up on its
      // return.
      second.set(customerConst, hilltop);
      localStorage.setItem('bids', '{"carpet":{"id":3}}');
      localStorage.removeItem('recipient');
      // A reload in the middle of the visit must not take the site's id 3 into this tab.
      second.load('reload');
    });
    expect([bidsConst, recipientConst, customerConst].map((key) => first.get<unknown>(key))).toEqual([
      { carpet: { id: '3' } },
      null,
      null,
    ]);
    // The first tab has taken id 3 and noted it as written by the app. To this tab it is therefore
    // no change of the site's, and id 2 stays.
    second.load('navigate');
    expect([second.get(bidsConst), second.get(viewUserConst)]).toEqual([{ carpet: { id: '2' } }, '30']);
  });

  it('takes that also when the browser brings back the page as it was left', () => {
    const tab = new Tab();
    tab.set(bidsConst, { carpet: { id: '1' } });
    localStorage.setItem('bids', '{"carpet":{"id":"3"}}');
    // Dispatched inside `use`, so that the listener finds this tab's session storage and its
    // changes are kept.
    tab.use(() => window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })));
    expect(tab.get(bidsConst)).toEqual({ carpet: { id: '3' } });
  });

  it('shows nothing of a former user, and loses nothing to a login screen in another one', () => {
    const [first, second] = [new Tab(), new Tab()];
    first.set(customerConst, harbor);
    second.use((storage) => storage.clearOnLoad());
    expect(first.get(customerConst)).toEqual(harbor);

    localStorage.removeItem('user');
    // Nobody is signed in and `clearOnLoad` has emptied the owner, so this value has none. The
    // sign-in that follows may claim the tab without clearing it.
    second.set(passResetConst, '1');
    signIn('30');
    second.set(customerConst, maple);
    // The first tab is still owned by 12 while the user is 30, so its reads give null.
    expect([first, second].map((tab) => tab.get(customerConst))).toEqual([null, maple]);
    expect(second.get(passResetConst)).toBe('1');
    // Writing makes 30 the owner, after which reads are no longer held back. Null then shows that
    // the old value was removed and not just hidden.
    first.set(viewUserConst, '30');
    expect(first.get(customerConst)).toBeNull();
  });
});
