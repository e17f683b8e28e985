import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { PlacePhotos, type PlaceId } from '@/domain/Customers/placePhotos';
import { isRecordImageType } from '../galleryImage';
import { PhotoCaptures, type PhotoCapture } from './photoCapture';
import { PhotoSaving } from './photoSaving';
import { PutOffPhotos } from './putOffPhotos';
import { UnsavedPhotos, type GalleryTarget, type PhotoTarget, type UnsavedPhoto } from './unsavedPhotos';

/**
 * Saves the photos that a closed app left unsaved, each to the record that it was taken for. So it does with those on a
 * checklist's blueprint that wait for a signal, since a blueprint is copied only online.
 */
@Injectable({ providedIn: 'root' })
export class PhotoRecovery {
  private readonly captures = inject(PhotoCaptures);
  private readonly saving = inject(PhotoSaving);
  private readonly unsaved = inject(UnsavedPhotos);
  private readonly places = inject(PlacePhotos);
  private readonly modals = inject(ModalService);
  private readonly network = inject(NetworkService);
  private readonly putOff = inject(PutOffPhotos);

  constructor() {
    inject(AppEvents).on('syncComplete', () => void this.recoverPutOff());
  }

  /** After the next sync, or at the next start. */
  recoverLater(capture: PhotoCapture): void {
    this.putOff.add(capture);
  }

  /** What can't be saved now stays for the next start. */
  async recover(photos: UnsavedPhoto[]): Promise<void> {
    const byRecord = new Map<string, UnsavedPhoto[]>();
    for (const photo of photos) {
      const key = keyOf(photo.target);
      byRecord.set(key, [...(byRecord.get(key) ?? []), photo]);
    }
    for (const ofRecord of byRecord.values()) {
      const [{ target }] = ofRecord;
      const saved = isRecordImageType(target.type)
        ? this.saveToGallery(target as GalleryTarget, ofRecord)
        : this.saveToPlace(target as PlaceId, ofRecord);
      await saved.catch((error: unknown) => console.warn('Error: Could not save the unsaved photos', error));
    }
  }

  private async recoverPutOff(): Promise<void> {
    if (!this.network.isOnline()) return;
    const visits = new Set(this.putOff.takeAll().map(({ target }) => target.entryKey));
    if (!visits.size) return;
    const photos = await this.unsaved.find();
    await this.recover(photos.filter(({ target }) => 'entryKey' in target && visits.has(target.entryKey)));
  }

  private async saveToGallery(target: GalleryTarget, photos: UnsavedPhoto[]): Promise<void> {
    const capture = this.captures.start(target);
    for (const { data, draftName } of photos) capture.addToGallery(data, draftName);
    // Copying it takes a signal, and nobody has asked for anything yet.
    if (capture.isBlueprint && !this.network.isOnline()) return this.recoverLater(capture);
    const outcome = await this.saving.saveOrAsk(capture);
    if (outcome === 'later') this.recoverLater(capture);
    if (outcome === 'queued') this.modals.openSaveModal('queued');
    if (outcome === 'saved') this.tell(photos.length);
  }

  /** A place has one photo: the last. */
  private async saveToPlace(place: PlaceId, photos: UnsavedPhoto[]): Promise<void> {
    for (const { draftName } of photos.slice(0, -1)) await this.unsaved.forget(draftName);
    if (await this.places.recover(place, photos.at(-1)!)) this.tell(1);
  }

  private tell(count: number): void {
    this.modals.openNotificationModal(
      count > 1 ? 'Your last photos were saved' : 'Your last photo was saved',
    );
  }
}

/** A place, or one visit to a record's gallery. */
function keyOf(target: PhotoTarget): string {
  return ('entryKey' in target && target.entryKey) || `${target.type} ${target.id}`;
}
