import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { dataOrThrow, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { UnsavedPhotos, type UnsavedPhoto } from '@/domain/Images/capture/unsavedPhotos';
import { asDataUrl } from '@/domain/Images/galleryImage';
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

/** `waits`: the signal went while it was taken, so the next sync sends it. */
type Ending = 'stored' | 'waits' | 'failed';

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
  private readonly unsaved = inject(UnsavedPhotos);
  private readonly uploads = new Map<string, Promise<boolean>>();
  /** Their files outlast the app, which saves what it finds at its author's next start. */
  private readonly waiting = new Map<string, { place: PlaceId; picture: string; draftName: string }>();

  constructor() {
    const events = inject(AppEvents);
    events.on('syncComplete', () => void this.sendWaiting());
    events.on('loggedOut', () => this.waiting.clear());
  }

  /** Whether it has a photo that only this phone has yet. */
  isWaiting(place: PlaceId): boolean {
    return this.waiting.has(keyOf(place));
  }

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
    const isThere = await this.uploads.get(keyOf(place));
    const waiting = this.waiting.get(keyOf(place));
    if (waiting) return waiting.picture;
    if (isThere === false) return null;
    const userId = this.user.find()?.userid;
    if (!userId) return photoNotFound;
    return this.views
      .getImage({ imageType: place.type, userId, imageName: place.id })
      .catch(() => photoNotFound);
  }

  /** False when the photo is lost. The user has been told so, or that it waits. */
  upload(place: PlaceId, picture: string): Promise<boolean> {
    return this.track(place, this.storeOrKeep(place, picture));
  }

  /** For one that a closed app has left in a file. What can't be sent now waits for the next sync. */
  async recover(place: PlaceId, { data: picture, draftName }: UnsavedPhoto): Promise<boolean> {
    const { userAccessId } = this.user;
    const isStored = await this.store(place, picture);
    if (isStored) await this.unsaved.forget(draftName);
    else if (this.user.is(userAccessId)) {
      this.waiting.set(keyOf(place), { place, picture, draftName });
      if (this.network.isOnline()) this.modals.openErrorModal('Failed to upload file');
    }
    return isStored;
  }

  /** For a record that was created with `hasPhoto` set: that is taken back when the photo doesn't follow. */
  uploadPromised(place: PlaceId, picture: string): Promise<boolean> {
    const upload = async () => {
      const ending = await this.storeOrKeep(place, picture);
      if (ending !== 'stored') await this.saveFlag(place, '0');
      return ending;
    };
    return this.track(place, upload());
  }

  /** The server keeps the photo for the proposals that were sent with it. Throws when the site refuses that. */
  async archive(place: PlaceId): Promise<SaveResult> {
    dataOrThrow(
      await this.images.postImage({ imageType: place.type, imageName: place.id, archiveOnly: true }),
    );
    await this.forgetWaiting(place);
    return this.saveFlag(place, '0');
  }

  private async storeOrKeep(place: PlaceId, data: string): Promise<Ending> {
    await this.forgetWaiting(place);
    const { userAccessId } = this.user;
    const picture = asDataUrl(data);
    const draftName = await this.unsaved.keep(place, picture);
    const isStored = await this.store(place, picture);
    // After a log-out it is left to the author's next sign-in.
    if (!isStored && !this.user.is(userAccessId)) return 'waits';
    if (!isStored && !this.network.isOnline() && (await this.unsaved.has(draftName))) {
      this.waiting.set(keyOf(place), { place, picture, draftName });
      this.modals.openSaveModal('queued');
      return 'waits';
    }
    await this.unsaved.forget(draftName);
    if (!isStored) this.modals.openErrorModal('Failed to upload file');
    return isStored ? 'stored' : 'failed';
  }

  private async sendWaiting(): Promise<void> {
    for (const { place, picture } of this.waiting.values()) {
      if (this.network.isOnline() && (await this.store(place, picture))) await this.forgetWaiting(place);
    }
  }

  private async forgetWaiting(place: PlaceId): Promise<void> {
    const waiting = this.waiting.get(keyOf(place));
    this.waiting.delete(keyOf(place));
    await this.unsaved.forget(waiting?.draftName);
  }

  private async store(place: PlaceId, imageData: string): Promise<boolean> {
    const { type: imageType, id } = place;
    const send = () =>
      succeeds(this.images.postImage({ id, imageType, imageName: id, imageData, archiveOnly: false }));
    const isSent = (await send()) || (this.network.isOnline() && (await send()));
    return isSent && (await this.saveFlag(place, '1')).outcome !== 'failed';
  }

  private saveFlag({ type, id }: PlaceId, hasPhoto: Flag): Promise<SaveResult> {
    const table = type === 'Customers' ? this.customers : this.buildings;
    return table.save(id, { id, hasPhoto });
  }

  private track(place: PlaceId, upload: Promise<Ending>): Promise<boolean> {
    const isThere = upload.then((ending) => ending !== 'failed');
    this.uploads.set(keyOf(place), isThere);
    return isThere.finally(() => this.uploads.delete(keyOf(place)));
  }
}

const keyOf = ({ type, id }: PlaceId) => `${type}/${id}`;

const succeeds = (request: Promise<LiveResult>) =>
  request.then(
    ({ outcome }) => outcome === 'saved',
    () => false,
  );
