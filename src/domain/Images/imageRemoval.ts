/*
 * Deletes one photo by the ids it carries: by its server id first, then by its local id, else by
 * its draft name. For the first two the device's copy goes only after the row, so a failed
 * deletion leaves the picture in place. `deleteEmptiedEntry` comes afterwards, since it has to be
 * told which photos were deleted.
 */
import { inject, Injectable } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { sameText } from '@/common/Utils/sameText';
import { UnsavedPhotos } from './capture/unsavedPhotos';
import { toGalleryImage, type GalleryImage, type RecordImageType } from './galleryImage';
import { ImageKinds } from './imageKinds';
import type { HistoryGalleryParams, ImageHistoryEntry } from './imageScreens';
import { ImageService } from './imageService';
import { copyNameOf } from './photoNames';

const done: SaveResult = { outcome: 'saved', data: undefined };

/** Deletes photos wherever they are by now: unsaved, waiting for the sync, or on the server. */
@Injectable({ providedIn: 'root' })
export class ImageRemoval {
  private readonly kinds = inject(ImageKinds);
  private readonly images = inject(ImageService);
  private readonly unsaved = inject(UnsavedPhotos);
  private readonly browser = inject(BrowserService);

  /** `recordId` is that of the record that the photo belongs to, if the server has it. */
  async deleteImage(image: GalleryImage, type: RecordImageType, recordId?: Id | null): Promise<SaveResult> {
    const { images, store } = this.kinds.of(type);
    if (image.imageId) {
      const result = await images.remove(image.imageId);
      if (result.outcome === 'saved' && this.browser.isMobileApp())
        await this.deleteCopy(image, type, recordId);
      return result;
    }
    if (image.localImageId) {
      await store.deleteImage(image.localImageId, type);
      await this.deleteCopy(image, type, recordId);
      return done;
    }
    if (image.status !== 'PENDING') console.warn(`Error: This image is missing an id ${image.imageName}`);
    // Without a draft name this does nothing, and a file that can't be removed is passed over, so
    // the answer is still `done`.
    await this.unsaved.forget(image.draftName);
    return done;
  }

  /** After every photo that the entry showed was deleted. It stays for one that merely couldn't be loaded. */
  async deleteEmptiedEntry(
    entry: ImageHistoryEntry,
    deleted: GalleryImage[],
    { type, itemId }: Pick<HistoryGalleryParams, 'type' | 'itemId'>,
  ): Promise<void> {
    const kind = this.kinds.of(type);
    if (entry.localHistoryId) return kind.store.deleteHistory(entry.localHistoryId);
    // Kinds whose photos hang on the record itself have neither `imageRowsOf` nor `history`, so
    // for them nothing is removed here.
    const rows = (await kind.imageRowsOf?.(itemId!)) ?? [];
    // Comparing names rules out a deleted photo that the rows still list. With rows x and y and
    // only x deleted, y is left and the entry stays.
    const isLeft = ({ historyId, imageName }: GalleryImage) =>
      sameText(historyId, entry.id) && !deleted.some((image) => image.imageName === imageName);
    if (!rows.map((row) => toGalleryImage(row, type, '')).some(isLeft)) await kind.history?.remove(entry.id!);
  }

  private deleteCopy(
    { imageName: name, localImageId }: GalleryImage,
    type: RecordImageType,
    recordId?: Id | null,
  ): Promise<void> {
    const copy = copyNameOf({ name, localImageId }, type, recordId ?? '');
    // The row is already gone, so a copy that can't be removed only gives a warning.
    return this.images.deleteImageFromDevice(copy).catch((error: unknown) => {
      console.warn('Error: Failed to delete image from device', error);
    });
  }
}
