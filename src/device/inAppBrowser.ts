import { Injectable } from '@angular/core';
import { FramePage } from './browser/framePage';
import type { Unsubscribe } from './listeners';
import { openPhonePage, showPhonePage } from './phone/inAppBrowser';
import { isPhone } from './platform';

/** A page of the web site that the app has opened over itself. */
export interface SitePage {
  /**
   * A page has loaded, also after a link or a redirect. The URL is what the browser itself says, not the
   * page; it is empty when the browser doesn't tell, as for another site in a browser window.
   */
  onLoad(callback: (url: string) => void): Unsubscribe;

  /** A page could not be loaded. */
  onLoadError(callback: () => void): Unsubscribe;

  /** The user closed it, with its button or the phone's back control. Not called for `close`. */
  onClose(callback: () => void): Unsubscribe;

  /**
   * Runs the body of a function in the page and gives what it returns, which must be fit for JSON. It runs only
   * while the page belongs to the site that `onLoad` last named.
   */
  run(script: string): Promise<unknown>;

  show(): Promise<void>;
  close(): Promise<void>;
}

@Injectable({ providedIn: 'root' })
export class InAppBrowser {
  /** False in a browser window, where a page of the web site has the app's own local storage. */
  readonly hasOwnStorage = isPhone();

  /** Opens a page hidden, to be prepared before the user sees it. It shares the app's session cookie. */
  async open(url: string): Promise<SitePage> {
    return isPhone() ? openPhonePage(url) : new FramePage(url);
  }

  /** Shows a page of any site, with its URL above it. The app has nothing more to do with it. */
  async show(url: string): Promise<void> {
    if (isPhone()) await showPhonePage(url);
    else window.open(url, '_blank', 'noopener');
  }
}
