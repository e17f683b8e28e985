import { inject, Injectable } from '@angular/core';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import type { Id } from '@/common/Requests/resource';
import { limitConcurrency } from '@/common/Utils/limitConcurrency';
import { NetworkService } from '@/common/Utils/networkService';
import { ImageFiles } from '../deviceTextStore';
import type { GalleryImage, RecordImageType } from '../galleryImage';
import { ImageService, uploadsAtOnce } from '../imageService';

/** The uploads of one save. After one that has hung its user decides, in place of waiting for each of them. */
export interface UploadPass {
  hasHung?: true;
}

/** Stores the picture of a new photo: on the server where that can be done, and on the device. */
@Injectable({ providedIn: 'root' })
export class CaptureUpload {
  private readonly images = inject(ImageService);
  private readonly files = inject(ImageFiles);
  private readonly network = inject(NetworkService);
  /** Around each try, so that those in line see when one has timed out. */
  private readonly inUploadSlot = limitConcurrency(uploadsAtOnce);

  /** A record without a server id takes no upload, whatever the network says. */
  canUploadTo(id: Id | null): id is Id {
    return !!id && this.network.isOnline();
  }

  /** Tries twice. The photo ends "UPLOADED" also when only the device has it; `isOnServer` tells the two apart. */
  async saveImage(
    image: GalleryImage,
    imageType: RecordImageType,
    id: Id | null,
    pass: UploadPass,
  ): Promise<void> {
    const { imageName, data: imageData } = image;
    const send = async () => {
      if (!this.canUploadTo(id) || pass.hasHung) return false;
      const began = Date.now();
      const result = await this.images.postImage({ id: String(id), imageType, imageName, imageData });
      if (result.outcome === 'saved') return true;
      image.hasNoRecord = result.failure.isGone;
      if (Date.now() - began > requestTimeLimit) pass.hasHung = true;
      return false;
    };

    image.isOnServer = await this.inUploadSlot(send);
    if (!image.isOnServer && this.canUploadTo(id)) {
      image.status = 'RETRY';
      image.isOnServer = await this.inUploadSlot(send);
    }
    // A photo that failed gets another name for the next try, so that nothing would delete its file.
    const isStored = (image.isOnServer || !this.canUploadTo(id)) && (await this.writeCopy(image));
    image.status = image.isOnServer || isStored ? 'UPLOADED' : 'FAILED';
  }

  private async writeCopy(image: GalleryImage): Promise<boolean> {
    try {
      await this.files.write(image.imageName, image.data);
      return (image.isOnDevice = true);
    } catch (error) {
      console.warn('Error: Could not write image to directory', error);
      return (image.isOnDevice = false);
    }
  }
}
