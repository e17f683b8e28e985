import { inject, Injectable } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
import type { GalleryImage, RecordImageType } from './galleryImage';
import { ImageService } from './imageService';

@Injectable({ providedIn: 'root' })
export class StoredImages {
  private readonly store = inject(ImageService);

  /** Gives the photos that lack their picture the one of exactly their name. One that is found nowhere stays empty. */
  async fill(images: GalleryImage[], type: RecordImageType, id: Id | null | undefined): Promise<void> {
    const lacking = images.filter(({ data }) => !data);
    if (!lacking.length) return;
    const rows = lacking.map(({ imageName: name, localImageId }) => ({ name, localImageId }));
    const found = await this.store.getImageData(id ?? '', rows, type).catch((error: unknown) => {
      console.warn('Error: Failed to get image data', error);
      return [];
    });
    for (const image of lacking) {
      image.data = found.find(({ imageName }) => imageName === image.imageName)?.data ?? '';
    }
  }
}
