import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import type { ReportPhoto } from '@/common/Pdf/photoGrid';
import { pictureBytes } from '@/common/Pdf/pictureBytes';
import type { Id } from '@/common/Requests/resource';
import { limitConcurrency } from '@/common/Utils/limitConcurrency';
import type { ImageRow } from './galleryImage';
import { ImageService } from './imageService';
import { findPicture, ImageViewService, type MeasuredImage } from './imageViewService';

/** A photo of a rated item, as a report draws it. */
export interface ItemPhoto extends ReportPhoto {
  inspectToItemId: Id;
  imageName: string;
  imageId?: Id;
}

/** A photo as the record of a review names it. */
export interface KeyedPhoto {
  name: string;
  /** Lets readers without an account fetch it. */
  reference: string;
  /** Comes with some records. */
  image?: MeasuredImage;
}

interface KeyedItemPhoto extends KeyedPhoto {
  inspectToItemId: Id;
}

/** More would share a weak signal until all of them time out. */
const fetchesAtOnce = 6;

/**
 * The pictures that a report fetches before it is drawn. What the server doesn't have is left out. Any other failure is
 * the report's, which would look complete without the picture. Each photo is turned into bytes as it comes, which can be
 * handed to the report's worker without a copy.
 */
@Injectable({ providedIn: 'root' })
export class ReportPictures {
  private readonly user = inject(SignedInUser);
  private readonly screen = inject(CurrentScreen);
  private readonly images = inject(ImageService);
  private readonly views = inject(ImageViewService);

  /** As a data URL, or null. `skipToken` is for pages that customers open without an account. */
  async getLogo(companyLogo: string | null | undefined, skipToken = false): Promise<string | null> {
    if (!companyLogo) return null;
    // In the browser of a customer, a user of another company may be signed in.
    const reader = this.screen.isPublic() ? null : this.user.find();
    const userId = reader?.userid ?? '';
    const logo = { userId, itemId: userId, imageType: 'Logo', imageName: companyLogo, skipToken } as const;
    return findPicture(() => this.views.getImage(logo));
  }

  /** The photos of rated items with their sizes. */
  async ofItems(items: readonly { id: Id; rows: readonly ImageRow[] }[]): Promise<ItemPhoto[]> {
    const inSlot = limitConcurrency(fetchesAtOnce);
    const found = await Promise.all(
      items.map(async ({ id, rows }) => {
        const photos = await inSlot(() =>
          this.images.getImageData(id, rows, 'Inspects', { forReport: true }),
        );
        return photos.map(({ data, width = 0, height = 0, imageName, imageId }) => ({
          inspectToItemId: id,
          data: pictureBytes(data),
          width,
          height,
          imageName,
          imageId,
        }));
      }),
    );
    return found.flat().sort(byImageName);
  }

  /** The same for a reader without an account. `onDone` is told how many are done. */
  async ofReview(photos: readonly KeyedItemPhoto[], onDone?: (done: number) => void): Promise<ItemPhoto[]> {
    const found = await this.byKey(photos, 'Inspects', onDone);
    return photos
      .flatMap(({ inspectToItemId, name: imageName }, at) => {
        const photo = found[at];
        return photo ? [{ inspectToItemId, ...photo, imageName }] : [];
      })
      .sort(byImageName);
  }

  /** For a reader without an account: in their order, with null for one that isn't there. */
  byKey(
    photos: readonly KeyedPhoto[],
    type: 'Inspects' | 'Checklists',
    onDone?: (done: number) => void,
  ): Promise<(ReportPhoto | null)[]> {
    const inSlot = limitConcurrency(fetchesAtOnce);
    let done = 0;
    return Promise.all(
      photos.map(async ({ reference, image }) => {
        const fetch = () => findPicture(() => this.images.getImageByKey(reference, type));
        const picture = image ?? (await inSlot(fetch));
        onDone?.(++done);
        return picture && { ...picture, data: pictureBytes(picture.data) };
      }),
    );
  }
}

export const byImageName = (a: { imageName: string }, b: { imageName: string }) =>
  a.imageName.localeCompare(b.imageName, undefined, { sensitivity: 'accent' });
