import { inject, Injectable } from '@angular/core';
import { TransitionService, UIRouterGlobals, UrlService, type Transition } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { openSitePage } from '@/common/Navigation/navigateService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { pause } from '@/common/Utils/pause';
import { TabStorage } from '@/common/Utils/tabStorage';
import { InAppBrowser, type SitePage } from '@/device/inAppBrowser';
import { siteroot } from '@/wiring/settings';
import type { StateName } from '@/wiring/stateName';
import { desktopAppConst, handedOverFromConst, type HistoryEntry } from '@/wiring/storageKeys';
import { destinationOf } from './siteAddress';
import { SiteStorage } from './siteStorage';
import { SiteVisit, type VisitEnd } from './siteVisit';

const restingScreen = 'emptyState';

/**
 * Opens pages of the web site over the phone app, which rests on an empty screen meanwhile. However a visit ends,
 * the user is back in the app: on the screen that the page led to, or on the one that they came from.
 */
@Injectable({ providedIn: 'root' })
export class HandOver {
  private readonly browser = inject(InAppBrowser);
  private readonly globals = inject(UIRouterGlobals);
  private readonly urls = inject(UrlService);
  private readonly history = inject(HistoryService);
  private readonly storage = inject(LocalStorageService);
  private readonly tab = inject(TabStorage);
  private readonly modals = inject(ModalService);
  private readonly transitions = inject(TransitionService);
  private readonly siteStorage = inject(SiteStorage);
  private isVisiting = false;
  private running?: SiteVisit;

  listen(): void {
    this.siteStorage.listen();
    window.addEventListener(openSitePage, (event) => {
      const { detail: address } = event as CustomEvent<string>;
      if (!this.isVisiting && destinationOf(address, siteroot).kind === 'site') void this.visit(address);
    });
  }

  /** As the page's own way to close it. False when none is open. */
  close(): boolean {
    this.running?.end('closed');
    return this.isVisiting;
  }

  /** For the resting screen: a reload has taken the page away, and nothing else would lead on from there. */
  async returnAfterReload(): Promise<void> {
    const from = this.isVisiting ? null : this.storage.takeOnce(handedOverFromConst);
    if (from) await this.goToAddress(from);
  }

  private async visit(address: string): Promise<void> {
    this.isVisiting = true;
    try {
      const { current, params } = this.globals;
      const from = { name: current.name as StateName, params: { ...params } };
      this.storage.set(handedOverFromConst, this.urls.url());
      // The screen may keep the user, for the sake of something unsaved.
      if (await this.history.go(restingScreen)) await this.open(address, from);
    } finally {
      this.isVisiting = false;
      this.running = undefined;
      this.storage.remove(handedOverFromConst);
    }
  }

  private async open(address: string, from: HistoryEntry): Promise<void> {
    await this.siteStorage.beforeVisit();
    this.tab.giveToSite();
    const page = await this.browser.open(address).catch(() => undefined);
    const end = page ? await this.follow(page) : 'failed';
    if (end !== 'overtaken') await this.comeBack(end, from);
    await page?.close().finally(() => this.siteStorage.afterVisit());
  }

  private follow(page: SitePage): Promise<VisitEnd> {
    const visit = (this.running = new SiteVisit(page));
    const stop = this.transitions.onSuccess({ from: restingScreen }, () => visit.end('overtaken'));
    if (this.globals.current.name !== restingScreen) visit.end('overtaken');
    return visit.follow().finally(() => stop());
  }

  private async comeBack(end: VisitEnd, from: HistoryEntry): Promise<void> {
    if (typeof end === 'object') {
      this.tab.takeFromSite();
      this.storage.set(desktopAppConst, 'N');
      await this.goToAddress(end.screen);
    }
    // Also when the address leads nowhere.
    if (this.globals.current.name === restingScreen) {
      await this.history.goToNoHistory(from.name, from.params, { location: 'replace' });
    }
    if (end === 'failed') this.modals.openErrorModal('The page could not be opened.');
  }

  /** Resolves when the app has come to rest. One change may replace another, as when a screen goes back at once. */
  private async goToAddress(address: string): Promise<void> {
    // The router's own "current change" is empty while a screen's code is fetched.
    const changes: Transition[] = [];
    const stop = this.transitions.onCreate({}, (change) => void changes.push(change));
    // In place of the resting screen's address, where a browser's own back button would else lead.
    this.urls.url(address, true);
    for (const change of changes) {
      await change.promise.catch(() => undefined);
      await pause(0);
    }
    stop();
  }
}
