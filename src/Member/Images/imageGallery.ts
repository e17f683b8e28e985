/*
 * Holds a record's photos in a capture, which outlives the screen by way of the hand-over service.
 * On opening, the gallery takes up what it handed over earlier, else a capture that was put off,
 * else a new one with the stored images. Both ways out first wait for photos still being taken;
 * then the viewer gets the list, or going back saves it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { PhotoCaptures, type PhotoCapture } from '@/domain/Images/capture/photoCapture';
import { PhotoRecovery } from '@/domain/Images/capture/photoRecovery';
import { PhotoSaving } from '@/domain/Images/capture/photoSaving';
import { PutOffPhotos } from '@/domain/Images/capture/putOffPhotos';
import { toGalleryImage, type GalleryImage } from '@/domain/Images/galleryImage';
import type { GalleryParams } from '@/domain/Images/imageScreens';
import { RATED_ITEM_PHOTOS } from '@/domain/Images/ratedItemPhotos';
import { StoredImages } from '@/domain/Images/storedImages';
import { BlueprintCopy } from './blueprintCopy';
import { fillGalleryHeader } from './fillGalleryHeader';
import { readGalleryParams } from './readGalleryParams';
import { ImageGrid } from './grid/imageGrid';
import { ImageGalleryService } from './imageGalleryService';
import { isKept, sortedByName } from './imageRules';

/** Takes photos for one record. Going back saves them. */
@Component({
  selector: 'sv-image-gallery',
  template: `
    <sv-image-grid
      [images]="shown()"
      [loading]="loading()"
      [imageCapture]="!params.readOnly"
      (view)="viewImage($event)"
      (add)="addPhoto()"
    />
  `,
  imports: [ImageGrid],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageGalleryController {
  private readonly handOver = inject(ImageGalleryService);
  private readonly stored = inject(StoredImages);
  private readonly saving = inject(PhotoSaving);
  private readonly recovery = inject(PhotoRecovery);
  private readonly captures = inject(PhotoCaptures);
  private readonly putOff = inject(PutOffPhotos);
  private readonly blueprint = inject(BlueprintCopy);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly screenSave = inject(ScreenSave);

  private readonly ratedItem = inject(RATED_ITEM_PHOTOS, { optional: true });

  protected readonly params = readGalleryParams();
  /**
   * Tells this record's hand-over from another's. The fields from params to capture each need the
   * one before, so their order matters.
   */
  private readonly name = `${this.params.type} ${this.params.id} ${this.params.localId}`;
  private readonly held = this.handOver.heldFor(this.name);
  protected readonly capture = this.held?.capture ?? this.putOffOrNew();
  /**
   * Only the display is sorted. Saving and handing over work with the capture's own order.
   */
  protected readonly shown = computed(() => {
    const images = this.capture.images();
    return this.params.type === 'Inspects' ? sortedByName(images) : images;
  });
  protected readonly loading = signal(false);

  constructor() {
    fillGalleryHeader(() => this.goBack());
    // The viewer's deletions replace the handed-over list, not the capture's, so the capture has
    // to take that list over. The stored images are in it already and aren't fetched again.
    if (this.held) this.capture.images.set(this.held.images.filter(isKept));
    else void this.showStoredImages();
  }

  protected async addPhoto(): Promise<void> {
    // Handing over after every photo lets a gallery built anew for the same record go on with this
    // capture. The wait covers this step too, not just the camera.
    const taken = this.capture.takePhoto().then(() => this.handOverImages());
    this.screenSave.waitFor(taken);
    await taken;
  }

  protected viewImage(imageData: GalleryImage): Promise<void> {
    // Runs after the wait, so the list is read late: one photo on show and one on its way make two
    // handed over.
    const view = () => {
      this.handOverImages();
      void this.history.go(this.params.viewer, { ...this.params.viewerParams, imageData });
    };
    // Once back from there, this screen would no longer wait for a photo that is on its way.
    return this.screenSave.leaveAfter(() => this.screenSave.arrived(), view);
  }

  private goBack(): Promise<void> {
    // The order counts: a late photo has to be in the capture before it is saved, and a cancelled
    // save must end before the hand-over is cleared, since the user stays with these photos.
    const save = async () => {
      await this.screenSave.arrived();
      const { capture } = this;
      // A read-only gallery has nothing to save, but still passes through the clearing below.
      const outcome = this.params.readOnly
        ? 'saved'
        : await this.saving.saveOrAsk(capture, () => this.blueprint.copy(capture));
      if (outcome === 'cancelled') return false;
      // Photos left for later are both noted for recovery and announced like queued ones.
      if (outcome === 'later') this.recovery.recoverLater(capture);
      if (outcome === 'queued' || outcome === 'later') this.modals.openSaveModal('queued');
      // Another gallery's list may be held by now, and that one must stay.
      if (this.handOver.heldFor(this.name)) this.handOver.clearImages();
      // After discarding, the rated item isn't told, as the capture may still list photos that
      // were never saved.
      if (outcome !== 'discarded') this.ratedItem?.changed(this.capture.images());
      return true;
    };
    return this.screenSave.leaveAfter(save, () => this.history.goBack(), 'Saving');
  }

  private putOffOrNew(): PhotoCapture {
    const target = targetOf(this.params);
    return this.putOff.take(target) ?? this.captures.start(target);
  }

  private async showStoredImages(): Promise<void> {
    const { imageList, type, id, readOnly } = this.params;
    if (!imageList?.length) return;
    // Without a status, the grid's label for a stored image says nothing about saving.
    const status = readOnly ? null : 'UPLOADED';
    const images = imageList.map((row): GalleryImage => ({ ...toGalleryImage(row, type, ''), status }));
    // Stored images come first, then the new photos that a resumed capture brings. Its older
    // entries are dropped, or they would show twice: two rows, and a capture with the same two and
    // one new photo, make three.
    this.capture.images.update((all) => [...images, ...all.filter(({ isNew }) => isNew)]);
    this.loading.set(true);
    await this.stored.fill(images, type, id);
    this.loading.set(false);
  }

  /**
   * Replaces whatever was held before. The image objects are shared, so a deletion mark set in the
   * viewer shows on the ones here.
   */
  private handOverImages(): void {
    this.handOver.saveImages({ gallery: this.name, images: this.capture.images(), capture: this.capture });
  }
}

const targetOf = ({ type, id, localId, typeData }: GalleryParams) => ({ type, id, localId, typeData });
