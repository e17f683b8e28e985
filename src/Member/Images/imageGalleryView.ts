/*
 * Shows the photos of one history entry in a grid and opens a chosen one in the full-screen
 * viewer. The photos come from the set held under the entry's name, or else from copies of those
 * in the route parameters. `all` keeps the photos marked as deleted, while `images` holds just the
 * ones to show. Before the viewer opens, `all` is handed over, so the marks are there when the
 * gallery is built again. Going back compares the two lists to decide whether the entry itself has
 * to go.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import type { GalleryImage } from '@/domain/Images/galleryImage';
import { ImageRemoval } from '@/domain/Images/imageRemoval';
import type { HistoryGalleryParams } from '@/domain/Images/imageScreens';
import { StoredImages } from '@/domain/Images/storedImages';
import { fillGalleryHeader } from './fillGalleryHeader';
import { ImageGrid } from './grid/imageGrid';
import { ImageGalleryService } from './imageGalleryService';
import { isKept, sortedByName } from './imageRules';

/** The photos of one entry of a ticket's or an inspection's history. The entry goes with its last photo. */
@Component({
  selector: 'sv-image-gallery-view',
  template: `<sv-image-grid [images]="images" [loading]="loading()" (view)="viewImage($event)" />`,
  imports: [ImageGrid],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageGalleryViewController {
  private readonly handOver = inject(ImageGalleryService);
  private readonly removal = inject(ImageRemoval);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  /**
   * Field order matters from here on: `entry`, `name` and `all` are each built from the fields
   * above them.
   */
  private readonly params = { ...inject(UIRouterGlobals).params } as unknown as HistoryGalleryParams;
  private readonly entry = this.params.historyEntry;
  /**
   * Ties the held set to one entry. A ticket's entry with id 12 and local id 3 gives "Tickets
   * entry 12 3".
   */
  private readonly name = `${this.params.type} entry ${this.entry.id} ${this.entry.localHistoryId}`;
  /** With those that were deleted since the gallery was opened. */
  private readonly all = this.handOver.heldFor(this.name)?.images ?? this.copyOfEntryImages();
  /**
   * Filtering and sorting make a new array of the same objects, so data filled into a shown photo
   * is also there in `all`.
   */
  protected readonly images = sortedByName(this.all.filter(isKept));
  protected readonly loading = signal(this.images.some(({ data }) => !data));

  constructor() {
    fillGalleryHeader(() => this.goBack());
    // The back history lies in local storage, which has no room for pictures. After a reload they are read again.
    const images = this.images.map((image) => ({ ...image, data: '' }));
    // `this.entry` itself is left as it is. The stored copy lists just the photos still shown.
    this.history.setCurrentParam('historyEntry', { ...this.entry, images });
    void inject(StoredImages)
      .fill(this.images, this.params.type, this.params.itemId)
      .then(() => this.loading.set(false));
  }

  protected viewImage(imageData: GalleryImage): void {
    // Hands over `all`, not `images`: without the deleted ones, `goBack` couldn't tell an emptied
    // entry from one that never had photos.
    this.handOver.saveImages({ gallery: this.name, images: this.all });
    // The viewer takes this as the photo's author when it decides whether to offer "Delete".
    imageData.userAccessId = this.entry.userAccessId ?? undefined;
    const { itemId, localItemId, type, status } = this.params;
    void this.history.go('member.imageView', { imageData, itemId, localItemId, type, status });
  }

  private goBack(): Promise<void> {
    this.handOver.clearImages();
    // With photos left, or with none from the start, there is nothing to delete. Three photos, all
    // marked, give 0 shown of 3, and the entry goes.
    if (this.images.length || !this.all.length) return this.history.goBack();
    const deleteEntry = () =>
      this.removal.deleteEmptiedEntry(this.entry, this.all, this.params).catch((error: unknown) => {
        // A failed deletion ends here as a warning, so it doesn't reject the promise that
        // `leaveAfter` gets.
        console.warn('Error: Could not delete the emptied history entry', error);
      });
    return this.saving.leaveAfter(deleteEntry, () => this.history.goBack(), 'Deleting');
  }

  /**
   * Copies each photo, so that marks and loaded data don't end up in the objects of the route's
   * entry. An entry without images gives an empty list.
   */
  private copyOfEntryImages(): GalleryImage[] {
    return sortedByName(this.entry.images ?? []).map((image) => ({ ...image }));
  }
}
