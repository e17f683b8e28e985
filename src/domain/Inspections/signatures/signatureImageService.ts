import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { LiveResult } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { BrowserService } from '@/common/Utils/browserService';
import { DeviceTextStore } from '@/domain/Images/deviceTextStore';
import { ImageService } from '@/domain/Images/imageService';
import { findPicture, ImageViewService } from '@/domain/Images/imageViewService';
import { logged } from '@/domain/Images/logged';
import type { SignerType } from '../inspectionSignaturesService';
import { secondsBetween, signerTypes, type Signatures } from './signature';

/**
 * One file for each signer of an inspection. Until the sync it is the only copy of what was drawn offline, so each
 * user of a shared phone has their own.
 */
@Injectable({ providedIn: 'root' })
class SignatureFiles extends DeviceTextStore {
  constructor() {
    super('Signatures');
  }
}

interface SignatureRef {
  inspectionId: string;
  type: SignerType;
  /** Whoever signs later as the same signer replaces the picture. */
  time: string;
}

/** The drawn signatures: on the phone from the device's copy where there is one, else from the server. */
@Injectable({ providedIn: 'root' })
export class SignatureImageService {
  private readonly files = inject(SignatureFiles);
  private readonly images = inject(ImageService);
  private readonly views = inject(ImageViewService);
  private readonly browser = inject(BrowserService);
  private readonly user = inject(SignedInUser);

  /** The same signers with their images. One whose image is found nowhere is left without; it never fails. */
  getImagesForSignature(signatures: Signatures, inspectionId: string): Promise<Signatures> {
    return withImages(signatures, inspectionId, (one) => this.loadSignature(one).catch(() => null));
  }

  /** The same for a report, which would look unsigned: it fails when an image can't be had, unless it is lost. */
  getImagesForReport(signatures: Signatures, inspectionId: string): Promise<Signatures> {
    return withImages(signatures, inspectionId, (one) => findPicture(() => this.loadSignature(one)));
  }

  /** As a data URL. */
  async loadSignature(signature: SignatureRef): Promise<string> {
    if (!this.browser.isMobileApp()) return this.loadFromServer(signature);
    const { image, time } = await this.readCopy(signature);
    const isSame = !time || Math.abs(secondsBetween(time, signature.time)) <= 1;
    return image && isSame ? image : this.loadFromServer(signature);
  }

  /** Live-only, and safe to repeat: it replaces the signer's image. */
  uploadSignature(
    type: SignerType,
    id: string,
    imageData: string,
    options?: LiveOptions & { isDelete?: boolean },
  ): Promise<LiveResult> {
    const { isDelete, ...live } = options ?? {};
    const request = { id, imageType: 'Inspections', imageName: type, imageData, signature: true } as const;
    return this.images.postImage({ ...request, ...(isDelete !== undefined && { isDelete }) }, live);
  }

  /** For the sync. Throws "File not found" when the device has no copy. */
  async uploadSignatureFromDevice(type: SignerType, id: string, options?: LiveOptions): Promise<LiveResult> {
    const { image } = await this.readCopy({ inspectionId: id, type });
    if (!image) throw new Error('File not found');
    return this.uploadSignature(type, id, image, options);
  }

  /** Fails when the device has no room for it. */
  async saveSignatureToDevice(signature: SignatureRef, image: string): Promise<void> {
    await this.files.ensureFolder().catch(logged('Error: Failed to create Signatures directory'));
    await this.files.write(this.fileNameOf(signature), `${image}\n${signature.time}`);
  }

  /** Without an image when there is none, or its write was cut off. Copies of earlier versions have no time. */
  private async readCopy(signature: Omit<SignatureRef, 'time'>): Promise<{ image?: string; time?: string }> {
    const text = await this.files.read(this.fileNameOf(signature)).catch(() => '');
    const [image, time] = text.split('\n');
    return { image, time };
  }

  private fileNameOf({ inspectionId, type }: Omit<SignatureRef, 'time'>): string {
    return `${this.user.userAccessId}-${type}${inspectionId}.png`;
  }

  private async loadFromServer(signature: SignatureRef): Promise<string> {
    const { inspectionId: itemId, type: imageName } = signature;
    const request = { userId: this.user.userId, itemId, imageName, imageType: 'Inspections' } as const;
    const image = await this.views
      .getImage({ ...request, isSignature: true })
      .catch(logged('Error: Failed to load image from server'));
    // The next load finds it on the device; without that copy it asks again.
    if (this.browser.isMobileApp()) this.keepCopy(signature, image).catch(() => undefined);
    return image;
  }

  /** Not over a drawing that was made since the load began, which may exist nowhere else. */
  private async keepCopy(signature: SignatureRef, image: string): Promise<void> {
    const { time } = await this.readCopy(signature);
    if (!time || secondsBetween(signature.time, time) <= 1)
      await this.saveSignatureToDevice(signature, image);
  }
}

async function withImages(
  signatures: Signatures,
  inspectionId: string,
  load: (signature: SignatureRef) => Promise<string | null>,
): Promise<Signatures> {
  const complete = { ...signatures };
  await Promise.all(
    signerTypes.map(async (type) => {
      const signature = signatures[type];
      const image = signature && (await load({ inspectionId, type, time: signature.time }));
      if (image) complete[type] = { ...signature, image };
    }),
  );
  return complete;
}
