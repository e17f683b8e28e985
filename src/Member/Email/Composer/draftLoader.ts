/*
 * Builds the draft that the composer opens with, from one of two sources. A bid named by the
 * parameters is fetched through the print service; otherwise the parameters must bring `emailData`
 * themselves, and the draft is prepared from that. Pictures are looked up on the second path, for
 * a follow-up that has picture settings.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import type { Id } from '@/common/Requests/resource';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { BidPrintService } from '@/domain/Bids/Proposals/bidPrintService';
import { defaultLogo, defaultPhoto, fileNotFound, ImageViewService } from '@/domain/Images/imageViewService';
import { recipientConst } from '@/wiring/storageKeys';
import type { ComposerParams } from './composerParams';
import {
  combinedDraft,
  preparedDraft,
  proposalDraft,
  type MailDraft,
} from '@/domain/Email/compose/mailDraft';

const usable = (source: string) =>
  [defaultLogo, defaultPhoto, fileNotFound].includes(source) ? undefined : source;

/** Gets the e-mail that the composer starts with. */
@Injectable({ providedIn: 'root' })
export class DraftLoader {
  private readonly bids = inject(BidPrintService);
  private readonly images = inject(ImageViewService);
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);
  private readonly modals = inject(ModalService);

  async load(params: ComposerParams): Promise<MailDraft> {
    const { type, bidId, module = '' } = params;
    if (bidId && (type === 'module' || type === 'combinedBid')) {
      const email = await this.bids.getBidData(bidId, this.storage.get(recipientConst)?.source, module);
      return type === 'module' ? proposalDraft(email) : combinedDraft(email);
    }
    const { isFollowUp, imagePrefs } = params.emailData;
    const pictures = isFollowUp && imagePrefs ? await this.picturesOf(imagePrefs.userAccessId) : {};
    // The spread comes last, so pictures that were found win over the prepared draft. Without
    // `imagePref` nothing is spread.
    return { ...preparedDraft(params), ...(params.imagePref && pictures) };
  }

  private async picturesOf(sender: Id): Promise<Pick<MailDraft, 'logo' | 'photo'>> {
    try {
      const [logo, photo] = await Promise.all([
        this.images.getCompanyLogoImageForUser(this.user.userId),
        this.images.getEmployeePhotoImageForUserAccess(sender),
      ]);
      return { logo: usable(logo), photo: usable(photo) };
    } catch {
      // One failed image drops both, since `Promise.all` rejects as a whole. The draft still
      // opens, as the dialog isn't awaited.
      this.modals.openErrorModal('Failed to load images');
      return {};
    }
  }
}
