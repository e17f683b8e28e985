import { inject, Injectable } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { sameText } from '@/common/Utils/sameText';
import { UnsavedPhotos } from './capture/unsavedPhotos';
import { toGalleryImage, type GalleryImage, type RecordImageType } from './galleryImage';
import { ImageKinds, serverIdOf, type ImageKind } from './imageKinds';
import type { ImageHistoryEntry } from './imageScreens';
import { ImageService } from './imageService';

/** The record whose photos are shown. */
export interface ImageItem {
  type: RecordImageType;
  itemId?: Id | null;
  localItemId?: number | null;
}

const done: SaveResult = { outcome: 'saved', data: undefined };

/** Deletes photos wherever they are by now: unsaved, waiting for the sync, or on the server. */
@Injectable({ providedIn: 'root' })
export class ImageRemoval {
  private readonly kinds = inject(ImageKinds);
  private readonly images = inject(ImageService);
  private readonly unsaved = inject(UnsavedPhotos);
  private readonly browser = inject(BrowserService);

  async deleteImage(image: GalleryImage, item: ImageItem): Promise<SaveResult> {
    const kind = this.kinds.of(item.type);
    await this.followSync(image, item, kind);
    if (image.imageId) return this.deleteServerImage(image, item, kind);
    if (image.localImageId) {
      await kind.store.deleteImage(image.localImageId, item.type);
      await this.deleteImageFromDevice(image);
      return done;
    }
    if (image.status !== 'PENDING') console.warn(`Error: This image is missing an id ${image.imageName}`);
    await this.unsaved.forget(image.draftName);
    return done;
  }

  /** After every photo that the entry showed was deleted. It stays for one that merely couldn't be loaded. */
  async deleteEmptiedEntry(
    entry: ImageHistoryEntry,
    deleted: GalleryImage[],
    item: ImageItem,
  ): Promise<void> {
    const kind = this.kinds.of(item.type);
    const { store } = kind;
    const { localHistoryId } = entry;
    if (localHistoryId) {
      if ((await store.getImagesByLocalHistoryId(localHistoryId, item.type)).length) return;
      await store.deleteHistory(localHistoryId);
    }
    const historyId = entry.id ?? deleted.find((image) => image.historyId)?.historyId;
    if (!historyId) return;
    const isLeft = (image: GalleryImage) =>
      sameText(image.historyId, historyId) &&
      !deleted.some(({ imageId }) => sameText(imageId, image.imageId));
    if ((await serverImagesOf(item, kind)).some(isLeft)) return;
    const result = await kind.history?.remove(historyId);
    if (result?.outcome === 'queued') await store.deleteCachedHistory(historyId, idOf(item, kind));
  }

  /** A sync may have sent a waiting photo while it was on show. It is the server's row that has to go then. */
  private async followSync(image: GalleryImage, item: ImageItem, kind: ImageKind): Promise<void> {
    if (!image.localHistoryId || image.imageId) return;
    const waiting = await kind.store.getImagesByLocalHistoryId(image.localHistoryId, item.type);
    if (waiting.some(({ name }) => name === image.imageName)) return;
    const sent = (await serverImagesOf(item, kind)).find(({ imageName }) => imageName === image.imageName);
    if (!sent) throw new Error(`The row of ${image.imageName} was not found`);
    Object.assign(image, { imageId: sent.imageId, historyId: sent.historyId });
  }

  private async deleteServerImage(
    image: GalleryImage,
    item: ImageItem,
    kind: ImageKind,
  ): Promise<SaveResult> {
    const result = await kind.images.remove(image.imageId!);
    if (result.outcome === 'failed' || !this.browser.isMobileApp()) return result;
    // The deletion holds even if the cached list can't be patched.
    await kind.store.deleteCachedImage(image.imageId!, idOf(item, kind)).catch(() => undefined);
    if (result.outcome === 'saved') await this.deleteImageFromDevice(image);
    return result;
  }

  private deleteImageFromDevice({ imageName }: GalleryImage): Promise<void> {
    return this.images.deleteImageFromDevice(imageName).catch((error: unknown) => {
      console.warn('Error: Failed to delete image from device', error);
    });
  }
}

function idOf({ itemId, localItemId }: ImageItem, kind: ImageKind): string {
  return String(serverIdOf(kind, itemId, localItemId) ?? '');
}

/** Without their pictures. */
async function serverImagesOf(item: ImageItem, kind: ImageKind): Promise<GalleryImage[]> {
  const rows = (await kind.imageRowsOf?.(idOf(item, kind))) ?? [];
  return rows.map((row) => toGalleryImage(row, item.type, ''));
}
