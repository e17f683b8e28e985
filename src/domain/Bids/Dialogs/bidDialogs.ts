/*
 * Opens the dialogs that belong to one bid and turns each outcome into a value for the caller. The
 * menu and the measurement prompt are components of their own, imported when they are first
 * opened, while the price warning is a plain message with a link. The menu and the prompt do their
 * own navigation; for the price warning it is done here, after the message has closed.
 */
import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { fromPriceWarningConst } from '@/wiring/storageKeys';
import { BidPages, type OpenBid } from '../Opening/bidPages';
import type { OptionsMenuData, OptionsMenuResult } from './bidOptions';
import type { EnterMeasureData } from './enterMeasureModal';

/** The menu of an open bid, and the prompts of its proposal. */
@Injectable({ providedIn: 'root' })
export class BidDialogs {
  private readonly dialogs = inject(DialogOpener);
  private readonly modals = inject(ModalService);
  private readonly browser = inject(BrowserService);
  private readonly storage = inject(LocalStorageService);
  private readonly history = inject(HistoryService);
  private readonly pages = inject(BidPages);

  /** Never rejects: a tap outside gives no result. */
  openOptionsMenu(data: OptionsMenuData): Promise<OptionsMenuResult> {
    // The import at the top is of types alone; a normal import of the controller would load the
    // menu's code together with this service.
    const load = async () => (await import('./optionsModal')).OptionsModalController;
    const settings = { windowClass: 'optionsModal', data, escape: true, tapOutside: true };
    // Every rejection ends as undefined, which callers must read as "nothing left to do".
    return this.dialogs.open<OptionsMenuResult>(load, settings).result.catch(() => undefined);
  }

  /** True when the user has gone to the measurements. */
  openEnterMeasurementsModal(data: EnterMeasureData): DialogHandle<true | undefined> {
    const load = async () => (await import('./enterMeasureModal')).EnterMeasureModalController;
    return this.dialogs.open(load, { windowClass: 'EnterMeasurementsModal', data });
  }

  /** "price" when the user has gone to the price. Rejects when the dialog is dismissed. */
  async openPriceWarningModal(bid: OpenBid): Promise<'continue' | 'price'> {
    const answer = await this.modals.openMessage<'continue' | 'price'>('priceWarningModalDialog', {
      message: 'No AMOUNT entered on PRICE tab',
      link: { label: 'Go to PRICE', value: 'price' },
      buttons: [{ label: 'OK', value: 'continue' }],
    }).result;
    // Waits for the navigation, so a caller that gets "price" knows it was carried out. A
    // dismissed message has already thrown above and never gets here.
    if (answer === 'price') await this.goToPrice(bid);
    return answer;
  }

  private async goToPrice(bid: OpenBid): Promise<void> {
    const { screens } = bid.trade;
    const isMobile = this.browser.isMobile();
    // Stored before leaving, so that the flag is there when the price screen starts, whichever of
    // the two ways below is taken.
    if (isMobile) this.storage.set(fromPriceWarningConst, '1');
    // On a desktop each trade goes to its page on the web site. On a phone that holds just for
    // trades with `warnsToPricePage`, such as window; carpet goes to its state in the app.
    if (!isMobile || screens.warnsToPricePage) await this.pages.open(bid, screens.priceUrl);
    else await this.history.goToNoHistory(screens.priceState, { navigateFromModal: true });
  }
}
