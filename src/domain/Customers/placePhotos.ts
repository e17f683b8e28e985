import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { dataOrThrow, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { ImageService } from '@/domain/Images/imageService';
import { imageNotFound, ImageViewService } from '@/domain/Images/imageViewService';
import type { Flag } from '@/wiring/sessionUser';
import { CustomerBuildingService } from './customerBuildingService';
import { CustomerService } from './customerService';

/** A stored customer or further building. The two are numbered apart, so an id alone names neither. */
export interface PlaceId {
  type: 'Customers' | 'CustomerBuildings';
  id: string;
}

/** Stands in the place of a photo that could not be fetched. */
export const photoNotFound = imageNotFound;

/** The one photo of a customer or building. An upload goes on when its screen has been left. */
@Injectable({ providedIn: 'root' })
export class PlacePhotos {
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly images = inject(ImageService);
  private readonly views = inject(ImageViewService);
  private readonly modals = inject(ModalService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);
  private readonly uploads = new Map<string, Promise<boolean>>();

  async hasPhoto({ type, id }: PlaceId): Promise<boolean> {
    const [status] = await (type === 'Customers'
      ? this.customers.getImageStatus({ customerId: id })
      : this.buildings.getImageStatus({ buildingId: id }));
    return Number(status?.hasPhoto) === 1;
  }

  /**
   * A data URL or `photoNotFound`. A record that was just created is opened while its photo is still on its way;
   * null says that it never arrived.
   */
  async fetch(place: PlaceId): Promise<string | null> {
    if ((await this.uploads.get(keyOf(place))) === false) return null;
    const userId = this.user.find()?.userid;
    if (!userId) return photoNotFound;
    return this.views
      .getImage({ imageType: place.type, userId, imageName: place.id })
      .catch(() => photoNotFound);
  }

  /** False when the photo wasn't stored; online the user has been told so. */
  upload(place: PlaceId, picture: string): Promise<boolean> {
    return this.track(place, this.store(place, picture));
  }

  /** For a record that was created with `hasPhoto` set: that is taken back when the photo doesn't follow. */
  uploadPromised(place: PlaceId, picture: string): Promise<boolean> {
    const upload = async () => {
      const isStored = await this.store(place, picture);
      if (!isStored) await this.saveFlag(place, '0');
      return isStored;
    };
    return this.track(place, upload());
  }

  /** The server keeps the photo for the proposals that were sent with it. Throws when the site refuses that. */
  async archive(place: PlaceId): Promise<SaveResult> {
    dataOrThrow(
      await this.images.postImage({ imageType: place.type, imageName: place.id, archiveOnly: true }),
    );
    return this.saveFlag(place, '0');
  }

  private async store(place: PlaceId, imageData: string): Promise<boolean> {
    const { type: imageType, id } = place;
    const send = () =>
      succeeds(this.images.postImage({ id, imageType, imageName: id, imageData, archiveOnly: false }));
    const isSent = (await send()) || (this.network.isOnline() && (await send()));
    if (isSent && (await this.saveFlag(place, '1')).outcome !== 'failed') return true;
    if (this.network.isOnline()) this.modals.openErrorModal('Failed to upload file');
    return false;
  }

  private saveFlag({ type, id }: PlaceId, hasPhoto: Flag): Promise<SaveResult> {
    const table = type === 'Customers' ? this.customers : this.buildings;
    return table.save(id, { id, hasPhoto });
  }

  private track(place: PlaceId, upload: Promise<boolean>): Promise<boolean> {
    this.uploads.set(keyOf(place), upload);
    return upload.finally(() => this.uploads.delete(keyOf(place)));
  }
}

const keyOf = ({ type, id }: PlaceId) => `${type}/${id}`;

const succeeds = (request: Promise<LiveResult>) =>
  request.then(
    ({ outcome }) => outcome === 'saved',
    () => false,
  );
