import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { ModalService } from '@/common/Dialogs/modalService';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { PageAddress } from '@/common/Utils/pageAddress';
import { siteroot } from '@/wiring/settings';

/** The window event that opens a page in the in-app browser. Its `detail` is the URL. */
export const openSitePage = 'loadremotecontent';

/** Leads to the pages that the web site serves. Their URLs are paths below the site's root. */
@Injectable({ providedIn: 'root' })
export class NavigateService {
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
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
  async referAndNavigate(path: string): Promise<boolean> {
    await this.session.refer(`Mobile/${location.hash}`);
    return this.goToSitePage(path);
  }
}

/** Anything else could name another host: "//host", "@host", ".host". */
function checkSitePath(path: string): void {
  if (!/^\/(?![/\\])/.test(path)) throw new Error(`Not a page of the site: ${path.slice(0, 100)}`);
}
