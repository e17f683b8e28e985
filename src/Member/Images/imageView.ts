/*
 * Shows photos on the whole screen and puts "Delete" in the header if the user may use it.
 * `readParams` first brings two kinds of route parameters into one shape. `imagesToShow` then
 * picks the photos to page through: those of the held gallery if the opened photo is among them,
 * else that photo alone. The viewer's index is shared with this class, so deletion acts on the
 * photo on show at that moment.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { BrowserService } from '@/common/Utils/browserService';
import { photoNotFound, type PlaceId } from '@/domain/Customers/placePhotos';
import { isRecordImageType, type GalleryImage, type RecordImageType } from '@/domain/Images/galleryImage';
import { RATED_ITEM_PHOTOS } from '@/domain/Images/ratedItemPhotos';
import { ImageGalleryService, positionOf } from './imageGalleryService';
import { isKept, mayDeleteImage, sortedByName } from './imageRules';
import { ImageViewer } from './viewer/imageViewer';
import { ViewerDelete } from './viewerDelete';

interface ImageViewParams {
  /** Of a customer's or building's photo, only `data`. */
  imageData: GalleryImage;
  itemId: string;
  type: RecordImageType | PlaceId['type'];
  status: string | null;
  readOnly: boolean | null;
}

/** The photos of a gallery, or the one of a customer or building, on the whole screen, where they can be deleted. */
@Component({
  selector: 'sv-image-view',
  template: `<sv-image-viewer [sources]="sources" [(index)]="index" [label]="label" />`,
  styles: ':host { position: relative; }',
  imports: [ImageViewer],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageViewController {
  private readonly handOver = inject(ImageGalleryService);
  private readonly deleting = inject(ViewerDelete);

  /**
   * Null where no provider is set up. `startedInspection` is then undefined, which the rule for
   * deletion treats as not started.
   */
  private readonly ratedItem = inject(RATED_ITEM_PHOTOS, { optional: true });

  /**
   * Has to come before `images`, `sources` and `index`, which are built from it in turn.
   */
  private readonly params = readParams();
  private readonly images = this.imagesToShow();
  /**
   * The viewer takes an empty source as a picture that couldn't be loaded, so the "not found"
   * value is turned into one.
   */
  protected readonly sources = this.images.map(({ data }) => (data === photoNotFound ? '' : data));
  /**
   * Looked up in the final list, since sorting may have moved the opened photo.
   */
  protected readonly index = signal(positionOf(this.params.imageData, this.images));
  protected readonly label = isRecordImageType(this.params.type) ? 'Photo' : 'The building';

  constructor() {
    if (inject(BrowserService).isMobile()) inject(PageBackground).svBackgroundClass.set('svBlackBackground');
    // Adds what the rule for deletion needs beyond the parameters. The rule is applied once, as
    // the screen opens.
    const viewed = {
      ...this.params,
      authorId: this.params.imageData.userAccessId,
      startedInspection: this.ratedItem?.startedInspection(),
    };
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true },
      tabSettings: { hideTabs: true },
      menuOption: mayDeleteImage(viewed, inject(SignedInUser).record)
        ? { innerText: 'Delete', class: 'rightButton', click: () => this.deleteShown() }
        : {},
    });
  }

  private imagesToShow(): GalleryImage[] {
    const { imageData, type } = this.params;
    // Photos of customers and buildings don't come from a gallery, so the held set is left aside
    // for them. Deleted photos can't be paged to.
    const held = isRecordImageType(type) ? this.handOver.getImages().filter(isKept) : [];
    // A held set without the opened photo belongs elsewhere, and none of its photos are shown.
    if (positionOf(imageData, held) < 0) return [imageData];
    // A photo without an `imageId` is shown among the others in the order they were held.
    return imageData.imageId ? sortedByName(held) : held;
  }

  private deleteShown(): Promise<void> {
    const { type, itemId } = this.params;
    // Reads the index on the click, since the user may have moved on to another photo after
    // opening.
    return isRecordImageType(type)
      ? this.deleting.deleteImage(this.images[this.index()], type, itemId)
      : this.deleting.deleteCustomerImage({ type, id: itemId });
  }
}

/** The viewer of a rated item's photos names the inspection's status apart. */
function readParams(): ImageViewParams {
  const params = inject(UIRouterGlobals).params;
  // Asks whether the parameter exists, not whether it has a value: a null `inspectItemId` still
  // means a rated item.
  const isRatedItem = 'inspectItemId' in params;
  const { inspectItemId: itemId, inspectionStatus: status } = params;
  const ofItem = { type: 'Inspects', itemId, status };
  // Spreading `false` adds nothing. For a rated item the last spread wins: `inspectItemId` 7 with
  // `inspectionStatus` "Open" becomes type "Inspects", `itemId` 7 and status "Open".
  return { ...params, ...(isRatedItem && ofItem) } as unknown as ImageViewParams;
}
