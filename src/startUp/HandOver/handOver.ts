import { inject, Injectable } from '@angular/core';
import { Rejection, StateService, UIRouterGlobals, UrlService } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { openSitePage } from '@/common/Navigation/navigateService';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { InAppBrowser, type SitePage } from '@/device/inAppBrowser';
import { siteroot } from '@/wiring/settings';
import { desktopAppConst, type HistoryEntry } from '@/wiring/storageKeys';
import { destinationOf } from './siteAddress';
import { SiteVisit, type VisitEnd } from './siteVisit';

const restingScreen = 'emptyState';

/**
 * Opens pages of the web site over the phone app, which rests on an empty screen meanwhile. However a visit ends,
 * the user is back in the app: on the screen that the page led to, or on the one that they came from.
 */
@Injectable({ providedIn: 'root' })
export class HandOver {
  private readonly browser = inject(InAppBrowser);
  private readonly states = inject(StateService);
  private readonly globals = inject(UIRouterGlobals);
  private readonly urls = inject(UrlService);
  private readonly history = inject(HistoryService);
  private readonly storage = inject(LocalStorageService);
  private readonly modals = inject(ModalService);
  private readonly events = inject(AppEvents);
  private isVisiting = false;

  listen(): void {
    window.addEventListener(openSitePage, (event) => {
      const { detail: address } = event as CustomEvent<string>;
      if (!this.isVisiting && destinationOf(address, siteroot).kind === 'site') void this.visit(address);
    });
  }

  private async visit(address: string): Promise<void> {
    this.isVisiting = true;
    try {
      const { current, params } = this.globals;
      const from = { name: current.name ?? '', params: { ...params } };
      await this.states.go(restingScreen);
      await this.open(address, from);
    } catch (error) {
      // The screen may have kept the user, for the sake of something unsaved.
      if (!(error instanceof Rejection)) throw error;
    } finally {
      this.isVisiting = false;
    }
  }

  private async open(address: string, from: HistoryEntry): Promise<void> {
    const page = await this.browser.open(address).catch(() => undefined);
    const end = page ? await this.follow(page) : 'failed';
    if (end !== 'loggedOut') await this.comeBack(end, from);
    await page?.close();
  }

  private follow(page: SitePage): Promise<VisitEnd> {
    const visit = new SiteVisit(page);
    const stop = this.events.on('loggedOut', () => visit.end('loggedOut'));
    return visit.follow().finally(stop);
  }

  private async comeBack(end: VisitEnd, from: HistoryEntry): Promise<void> {
    if (typeof end === 'object') {
      this.storage.set(desktopAppConst, 'N');
      await this.goToAddress(end.screen);
    }
    // Also when the address leads nowhere.
    if (this.globals.current.name === restingScreen) {
      await this.history.goToNoHistory(from.name, from.params);
    }
    if (end === 'failed') this.modals.openErrorModal('The page could not be opened.');
  }

  private async goToAddress(address: string): Promise<void> {
    this.urls.url(address);
    // One change may replace another, as when a screen without its record goes back.
    while (this.globals.transition) await this.globals.transition.promise.catch(() => undefined);
  }
}
