import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { dataOrThrow, resultOf, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { InspectionSignaturesService, type NewSignature } from '../inspectionSignaturesService';
import { InspectionOfflineDBService } from '../offline/inspectionOfflineDBService';
import { signaturesIn, type Signatures } from './signature';
import { SignatureImageService } from './signatureImageService';

/** Reads and keeps the signatures of an inspection wherever they live, so that no screen has to choose. */
@Injectable({ providedIn: 'root' })
export class SignatureStore {
  private readonly signatures = inject(InspectionSignaturesService);
  private readonly images = inject(SignatureImageService);
  private readonly offline = inject(InspectionOfflineDBService);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);

  /** Those that wait on the phone too, if it can tell. Fails when there is a signal and the server doesn't answer. */
  async load(inspectionId: string): Promise<Signatures> {
    const waiting = this.browser.isMobileApp()
      ? await this.offline.getSignatureByInspectionId(inspectionId).catch(() => null)
      : null;
    const stored = await this.signatures
      .getSignatureByInspectionId({ inspectionId })
      .catch((failure: unknown) => {
        if (this.network.isOfflineApp()) return null;
        throw failure;
      });
    return this.images.getImagesForSignature(signaturesIn(waiting, stored), inspectionId);
  }

  /** Fails unless both the image and its signer are kept, on the server or on the phone. */
  async sign(signed: NewSignature, image: string): Promise<SaveResult> {
    const kept = await resultOf(async () => {
      const author = this.user.userAccessId;
      const isKept = this.browser.isMobileApp() && this.images.saveSignatureToDevice(signed, image);
      // Online the device's copy is a mere convenience.
      if (isKept) isKept.catch(() => undefined);
      if (!this.network.isOfflineApp() && !(await this.isWaiting(signed))) {
        const result = await this.send(signed, image);
        if (result.outcome === 'saved') return result;
        if (!this.network.isOfflineApp() || !this.user.is(author)) throw result.failure;
      }
      await isKept;
      await this.offline.saveSignature(signed);
      return { outcome: 'queued' } as const;
    });
    return kept.outcome === 'saved' ? kept.data : kept;
  }

  /** An older signature that the sync has yet to send would replace one that goes ahead of it. */
  private async isWaiting({ inspectionId, type }: NewSignature): Promise<boolean> {
    if (!this.browser.isMobileApp()) return false;
    const waiting = await this.offline.getSignatureByInspectionId(inspectionId).catch(() => null);
    return type in signaturesIn(waiting);
  }

  private send(entry: NewSignature, image: string): Promise<LiveResult> {
    return resultOf(async () => {
      dataOrThrow(await this.images.uploadSignature(entry.type, entry.inspectionId, image));
      dataOrThrow(await this.signatures.addSignature(entry));
    });
  }
}
