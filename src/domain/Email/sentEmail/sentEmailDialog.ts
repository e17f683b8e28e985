import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import type { Id } from '@/common/Requests/resource';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { emailHistoryIdConst, type StorageKey } from '@/wiring/storageKeys';
import type { SentEmail, SentEmailResult } from './sentEmail';

/** For a screen whose URL doesn't name its record: where it finds the id on the way back from an attachment. */
export interface WayBack {
  key: StorageKey<string>;
  id: Id;
}

const loadDialog = async () => (await import('./emailHistoryModal')).EmailHistoryModalController;

/** Shows a sent e-mail of any history, with its recipients and attachments. */
@Injectable({ providedIn: 'root' })
export class SentEmailDialog {
  private readonly dialogs = inject(DialogOpener);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly screen = inject(ScreenSave);
  private readonly browser = inject(BrowserService);
  private readonly storage = inject(LocalStorageService);
  private readonly history = inject(HistoryService);
  private readonly globals = inject(UIRouterGlobals);

  /** Covers the screen while `read` runs, and tells the user when it fails. Resolves once the dialog is open. */
  async open(read: () => Promise<SentEmail>, wayBack?: WayBack): Promise<void> {
    if (!this.online.onlineOrNotice()) return;
    let email: SentEmail | undefined;
    await this.screen.leaveAfter(
      async () => void (email = await read().catch(() => undefined)),
      () => {
        if (email) void this.show(email, wayBack);
        else this.modals.openErrorModal('The email could not be loaded. Please try again.');
      },
    );
  }

  /**
   * For a history that reopens the dialog on the way back from an attachment or from the e-mail's text, which is a
   * screen of its own. Another history's id is dropped.
   */
  takeViewedId(module: string): string | undefined {
    const viewed = this.storage.takeOnce(emailHistoryIdConst);
    const fromText = this.globals.params['emailHistoryId'] as string | null | undefined;
    this.history.setCurrentParam('emailHistoryId', null);
    return viewed?.module === module ? viewed.id : (fromText ?? undefined);
  }

  private async show(data: SentEmail, wayBack?: WayBack): Promise<void> {
    const isMobile = this.browser.isMobile();
    const stored = isMobile ? wayBack : undefined;
    if (stored) this.storage.set(stored.key, String(stored.id));
    const windowClass = `emailHistoryModal ${isMobile ? 'emailHistoryModalMobile' : 'ticketEmailHistory'}`;
    const dialog = this.dialogs.open<SentEmailResult>(loadDialog, { windowClass, data });
    const result = await dialog.result.catch(() => null);
    if (!stored) return;
    // Left in place, the id would open this record instead of the next one.
    if (result !== 'attachment') this.storage.remove(stored.key);
    // Such a history doesn't reopen the dialog, but another one with the same e-mails might.
    this.storage.remove(emailHistoryIdConst);
  }
}
