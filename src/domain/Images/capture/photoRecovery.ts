import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { NetworkService } from '@/common/Utils/networkService';
import { Sender } from '@/offline/sender';
import { SyncRun } from '@/offline/syncRun';
import { isRecordImageType } from '../galleryImage';
import { PhotoCaptures, type PhotoCapture } from './photoCapture';
import { PutOffPhotos } from './putOffPhotos';
import { UnsavedPhotos, type GalleryTarget, type PhotoTarget, type UnsavedPhoto } from './unsavedPhotos';

/**
 * Leaves the photos that a closed app left unsaved to the sync, each for the record that it was taken for. So it does with
 * those on a checklist's blueprint that wait for a signal, since a blueprint is copied only online.
 */
@Injectable({ providedIn: 'root' })
export class PhotoRecovery {
  private readonly captures = inject(PhotoCaptures);
  private readonly unsaved = inject(UnsavedPhotos);
  private readonly sender = inject(Sender);
  private readonly modals = inject(ModalService);
  private readonly network = inject(NetworkService);
  private readonly putOff = inject(PutOffPhotos);
  private readonly user = inject(SignedInUser);

  /** With the next sync, or at the next start. */
  recoverLater(capture: PhotoCapture): void {
    if (!capture.session.aborted) this.putOff.add(capture);
  }

  /** What can't be kept for the sync now stays for the next start. */
  async recover(photos: UnsavedPhoto[], run = new SyncRun('full', this.user.userAccessId)): Promise<void> {
    const byRecord = new Map<string, UnsavedPhoto[]>();
    for (const photo of photos) {
      // That of a customer or building is sent as it is.
      if (!isRecordImageType(photo.target.type)) continue;
      const key = keyOf(photo.target);
      byRecord.set(key, [...(byRecord.get(key) ?? []), photo]);
    }
    for (const ofRecord of byRecord.values()) {
      // Somebody else may have signed in since they were found.
      if (!this.user.is(ofRecord[0].userAccessId)) return;
      await this.saveToGallery(run, ofRecord).catch((error: unknown) =>
        console.warn('Error: Could not save the unsaved photos', error),
      );
    }
  }

  /** Before a sync sends the photos of checklists. */
  async recoverPutOff(run: SyncRun): Promise<void> {
    const visits = new Set(this.putOff.takeAll().map(({ target }) => target.entryKey));
    if (!visits.size) return;
    const photos = await this.unsaved.find();
    await this.recover(
      photos.filter(({ target }) => 'entryKey' in target && visits.has(target.entryKey)),
      run,
    );
  }

  private async saveToGallery(run: SyncRun, photos: UnsavedPhoto[]): Promise<void> {
    const capture = this.captures.start(photos[0].target as GalleryTarget);
    for (const { data, draftName } of photos) capture.addToGallery(data, draftName);
    if (capture.isBlueprint && !(await this.copyBlueprint(run, capture))) return this.recoverLater(capture);
    if ((await capture.leaveToSync()) !== 'queued') return;
    this.modals.openNotificationModal(
      photos.length > 1 ? 'Your last photos were saved' : 'Your last photo was saved',
    );
  }

  /** By the rules of a sync, since nobody has asked for it. */
  private async copyBlueprint(run: SyncRun, capture: PhotoCapture): Promise<boolean> {
    if (!this.network.isOnline()) return false;
    const { outcome } = await this.sender.attempt(run, {
      key: `${capture.target.entryKey}.copy`,
      description: 'Adding photos to a checklist',
      failedLine: 'Error: Could not copy the blueprint',
      // Each of its requests has a key of its own.
      send: ({ flags }) => capture.copyBlueprint({ flags }),
    });
    return outcome === 'sent';
  }
}

/** One visit to a record's gallery. */
function keyOf(target: PhotoTarget): string {
  return ('entryKey' in target && target.entryKey) || `${target.type} ${target.id}`;
}
