/*
 * Carries out the viewer's deletion for two kinds of photo: those of a record, and the one of a
 * customer or building. Both pass `ScreenSave` a question to ask, a write and a way to leave. A
 * record's photo also has to be updated in the set held for its gallery, which the viewer and the
 * gallery both read.
 */
import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { PlacePhotos, type PlaceId } from '@/domain/Customers/placePhotos';
import type { GalleryImage, RecordImageType } from '@/domain/Images/galleryImage';
import { ImageRemoval } from '@/domain/Images/imageRemoval';
import { ImageGalleryService } from './imageGalleryService';

/** A viewer's "Delete": it asks, deletes and goes back. After a failure the photo stays on show. */
@Injectable({ providedIn: 'root' })
export class ViewerDelete {
  private readonly removal = inject(ImageRemoval);
  private readonly places = inject(PlacePhotos);
  private readonly handOver = inject(ImageGalleryService);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  deleteImage(image: GalleryImage, type: RecordImageType, recordId: string): Promise<void> {
    return this.saving.run({
      check: () => this.modals.openOkCancelModal('Delete Image?', 'ImageViewModal').result,
      write: () => this.removal.deleteImage(image, type, recordId),
      // Keeps the held set in step before the gallery reads it again. A photo that is still
      // `PENDING` takes a different call from the others, which are marked, so that a gallery can
      // still count them.
      afterWrite: () =>
        image.status === 'PENDING' ? this.handOver.deleteImage(image) : this.handOver.markDeleteImage(image),
      leave: () => this.history.goBack(),
      busyText: 'Deleting',
      failureText: 'The photo could not be deleted. Please try again.',
    });
  }

  async deleteCustomerImage(place: PlaceId): Promise<void> {
    // Comes before the question, so a user who is offline isn't asked to confirm a removal that
    // won't be tried.
    if (!this.online.onlineOrNotice()) return;
    // Has no `afterWrite`, since the viewer doesn't take these photos from the held set.
    await this.saving.run({
      check: () => this.modals.openOkCancelModal('Remove Photo?', 'ImageViewModal').result,
      write: () => this.places.archive(place),
      leave: () => this.history.goBack(),
      busyText: 'Deleting',
      failureText: 'The photo could not be removed. Please try again.',
    });
  }
}
