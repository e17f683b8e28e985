import { inject, Injectable, Injector } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { ModalService } from '@/common/Dialogs/modalService';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { PageAddress } from '@/common/Utils/pageAddress';
import { siteroot } from '@/wiring/settings';
import { incomingAlertConst } from '@/wiring/storageKeys';

/** The window event that asks the app's shell to open the address in its detail over the app. */
export const openSitePage = 'loadremotecontent';

/** What an alert's push notice carries. The id is that of the user's own copy of the alert. */
export interface PushAlertData {
  id: string;
  [field: string]: unknown;
}

/** Leads to the pages that the web site serves. Their addresses are paths below the site's root. */
@Injectable({ providedIn: 'root' })
export class NavigateService {
  private readonly injector = inject(Injector);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
  private readonly storage = inject(LocalStorageService);
  private readonly session = inject(SessionService);
  private readonly modals = inject(ModalService);
  private readonly page = inject(PageAddress);

  /** False when the page can't be opened now, so that the caller can undo the choice that led there. */
  goToSitePage(path: string): boolean {
    if (this.browser.isMobileApp()) return this.remoteNavigate(path);
    checkSitePath(path);
    this.page.leaveFor(path);
    return true;
  }

  /** Opens the page over the phone app, which goes on when the page leads back to it. */
  remoteNavigate(path: string): boolean {
    checkSitePath(path);
    if (!this.network.isOnline()) {
      this.modals.openOfflineNotice();
      return false;
    }
    window.dispatchEvent(new CustomEvent<string>(openSitePage, { detail: siteroot + path }));
    return true;
  }

  /** As `goToSitePage`; the page's own back link leads to the screen now showing. */
  async referAndNavigate(path: string): Promise<void> {
    await this.session.refer(`Mobile/${location.hash}`);
    this.goToSitePage(path);
  }

  /** The user has tapped an alert's notice. */
  async triggerAlert({ id }: PushAlertData): Promise<void> {
    // At once: the login screen is about to sign in by itself, and would lead elsewhere.
    this.storage.set(incomingAlertConst, 'true');
    const { AlertOpener } = await import('@/common/Alerts/alertOpener');
    await this.injector.get(AlertOpener).open(id);
  }
}

/** Anything else could name another host: "//host", "@host", ".host". */
function checkSitePath(path: string): void {
  if (!/^\/(?![/\\])/.test(path)) throw new Error(`Not a page of the site: ${path.slice(0, 100)}`);
}
