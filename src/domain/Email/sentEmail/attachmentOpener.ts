import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { NavigateService } from '@/common/Navigation/navigateService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { extensionOf, mobileOpenFileTypesConst } from '@/wiring/fileTypes';
import { emailHistoryIdConst, selectedUserConst } from '@/wiring/storageKeys';
import { attachmentPath, type SentEmail } from './sentEmail';

/** Leads to an attachment of a sent e-mail, which only the web site has. */
@Injectable({ providedIn: 'root' })
export class AttachmentOpener {
  private readonly navigate = inject(NavigateService);
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);
  private readonly modals = inject(ModalService);
  private readonly changes = inject(CheckChangesService);

  /** On a desktop. The page stays where it is. */
  download(email: SentEmail, name: string): void {
    this.navigate.goToSitePage(this.pathOf(email, name));
  }

  /** On a phone, in a page with a way back. The user knows why when it is not "opened". */
  async view(email: SentEmail, name: string): Promise<'opened' | 'offline' | 'stayed'> {
    if (!mobileOpenFileTypesConst.includes(extensionOf(name))) {
      const notice = this.modals.openErrorModal(
        'To View - Use Desktop; only PDF and Image files open in App',
      );
      await notice.result.catch(() => undefined);
      return 'stayed';
    }
    if (!(await this.changes.mayLeave())) return 'stayed';
    this.storage.set(emailHistoryIdConst, { module: email.module, id: String(email.emailHistoryId) });
    if (await this.navigate.referAndNavigate(`${this.pathOf(email, name)}&create=1&useReferer=1`)) {
      return 'opened';
    }
    this.storage.remove(emailHistoryIdConst);
    return 'offline';
  }

  private pathOf(email: SentEmail, name: string): string {
    return attachmentPath(email, name, this.storage.get(selectedUserConst) || this.user.userAccessId);
  }
}
