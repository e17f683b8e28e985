import { inject, Injectable } from '@angular/core';
import { NobodySignedIn, SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { dataOrThrow, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { NetworkService } from '@/common/Utils/networkService';
import { UnsavedPhotos, type UnsavedPhoto } from '@/domain/Images/capture/unsavedPhotos';
import { asDataUrl, isRecordImageType } from '@/domain/Images/galleryImage';
import { ImageService } from '@/domain/Images/imageService';
import { imageNotFound, ImageViewService } from '@/domain/Images/imageViewService';
import { RecordTurns } from '@/offline/recordTurns';
import { Sender } from '@/offline/sender';
import type { SyncRun } from '@/offline/syncRun';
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

/**
 * The one photo of a customer or building. An upload goes on when its screen has been left. What a lost signal, a closed
 * app or a log-out has left is a file of its author's, and goes with each sync until the server takes it.
 */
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
  private readonly sender = inject(Sender);
  private readonly turns = inject(RecordTurns);
  private readonly uploads = new Map<string, Promise<boolean>>();

  /** It has none: files wait in place of rows. */
  readonly tables = [];

  async sync(run: SyncRun): Promise<void> {
    for (const { target, data, draftName } of (await this.waiting()).values()) {
      const place = target as PlaceId;
      // Its user may be sending it, and have to leave it after all.
      const isUnderWay = this.uploads.has(keyOf(place));
      run.needsRetry ||= isUnderWay;
      if (isUnderWay) continue;
      await this.inTurn(place, async () => {
        // Or they have taken another one meanwhile.
        if (!(await this.unsaved.has(draftName))) return;
        const { outcome } = await this.sender.attempt(run, {
          key: draftName,
          table: 'PlacePhotos',
          description: `Changing the photo of a ${place.type === 'Customers' ? 'customer' : 'building'}`,
          failedLine: 'Error: Failed to upload image',
          send: async ({ key, flags }) => {
            dataOrThrow(await this.post(place, data, { key, flags }));
            // A picture takes long, and somebody else may have signed in.
            if (!this.user.is(run.owner))
              throw new RequestFailure('heldBack', 0, 'Its author has logged out');
            const { id } = place;
            const options = { key: `${key}.flag`, flags };
            dataOrThrow<unknown>(await this.tableOf(place).liveOnly.save(id, { id, hasPhoto: '1' }, options));
          },
        });
        if (outcome === 'sent') await this.unsaved.forget(draftName);
      });
    }
  }

  cacheQueries(): Promise<void> {
    return Promise.resolve();
  }

  /** Whether it has a photo that only this phone has yet. */
  async isWaiting(place: PlaceId): Promise<boolean> {
    return (await this.waiting()).has(keyOf(place));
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
    const waiting = (await this.waiting()).get(keyOf(place));
    if (waiting) return waiting.data;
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

  /** For a record that was created with `hasPhoto` set: that is taken back when the photo doesn't follow. */
  uploadPromised(place: PlaceId, picture: string): Promise<boolean> {
    const { userAccessId } = this.user;
    const upload = async () => {
      const ending = await this.storeOrKeep(place, picture);
      if (ending !== 'stored' && this.user.is(userAccessId)) await this.saveFlag(place, '0');
      return ending;
    };
    return this.track(place, upload());
  }

  /** The server keeps the photo for the proposals that were sent with it. Throws when the site refuses that. */
  archive(place: PlaceId): Promise<SaveResult> {
    const { userAccessId } = this.user;
    return this.inTurn(place, async () => {
      if (!this.user.is(userAccessId)) throw new NobodySignedIn('The user has logged out');
      dataOrThrow(
        await this.images.postImage({ imageType: place.type, imageName: place.id, archiveOnly: true }),
      );
      await this.forgetWaiting(place);
      return this.saveFlag(place, '0');
    });
  }

  private async storeOrKeep(place: PlaceId, data: string): Promise<Ending> {
    await this.forgetWaiting(place);
    const { userAccessId } = this.user;
    const picture = asDataUrl(data);
    const draftName = await this.unsaved.keep(place, picture);
    const isStored = await this.inTurn(place, () => this.store(place, picture, userAccessId));
    // After a log-out it is left to the author's next sign-in.
    if (!isStored && !this.user.is(userAccessId)) return 'waits';
    if (!isStored && !this.network.isOnline() && (await this.unsaved.has(draftName))) {
      this.modals.openSaveModal('queued');
      return 'waits';
    }
    await this.unsaved.forget(draftName);
    // Its user may be typing by then.
    if (!isStored) this.modals.openErrorModal('Failed to upload file', undefined, { focus: 'dialog' });
    return isStored ? 'stored' : 'failed';
  }

  /** Those of the signed-in user. A place has one photo: the last. */
  private async waiting(): Promise<Map<string, UnsavedPhoto>> {
    const photos = new Map<string, UnsavedPhoto>();
    for (const photo of await this.unsaved.find().catch((): UnsavedPhoto[] => [])) {
      if (isRecordImageType(photo.target.type)) continue;
      const key = keyOf(photo.target as PlaceId);
      await this.unsaved.forget(photos.get(key)?.draftName);
      photos.set(key, photo);
    }
    return photos;
  }

  private async forgetWaiting(place: PlaceId): Promise<void> {
    await this.unsaved.forget((await this.waiting()).get(keyOf(place))?.draftName);
  }

  /** Whoever signs in meanwhile sends nothing of it. */
  private async store(place: PlaceId, imageData: string, author: string): Promise<boolean> {
    const send = async () => this.user.is(author) && (await succeeds(this.post(place, imageData)));
    const isSent = (await send()) || (this.network.isOnline() && (await send()));
    return isSent && this.user.is(author) && (await this.saveFlag(place, '1')).outcome !== 'failed';
  }

  private post({ type: imageType, id }: PlaceId, imageData: string, options?: LiveOptions) {
    return this.images.postImage({ id, imageType, imageName: id, imageData, archiveOnly: false }, options);
  }

  private saveFlag(place: PlaceId, hasPhoto: Flag): Promise<SaveResult> {
    const { id } = place;
    return this.tableOf(place).save(id, { id, hasPhoto });
  }

  /** What is on its way can't be stopped, and would land on top of a newer photo or a deletion. */
  private inTurn<T>(place: PlaceId, work: () => Promise<T>): Promise<T> {
    return this.turns.take({ method: 'POST', url: keyOf(place) }, work);
  }

  private tableOf({ type }: PlaceId) {
    return type === 'Customers' ? this.customers : this.buildings;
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
