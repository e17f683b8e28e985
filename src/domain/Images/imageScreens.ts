import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import type { Id } from '@/common/Requests/resource';
import { BrowserService } from '@/common/Utils/browserService';
import type { Checklist } from '@/domain/Checklists/checklist';
import type { AreaIdentity } from '@/domain/Checklists/checklistHelperService';
import type { GalleryImage, ImageRow, RecordImageType } from './galleryImage';

/** What the gallery of a checklist's area is told about it. */
export interface ChecklistData {
  /** Without a ticket it is a blueprint. */
  checklist: Pick<Checklist, 'id' | 'checklistName' | 'ticketId'>;
  area: AreaIdentity & { id: string };
  /** The ticket that it is worked from. */
  ticketId?: Id | null;
}

export interface GalleryParams {
  type: RecordImageType;
  /** Empty for a record that only this phone has. */
  id?: Id | null;
  localId?: number | null;
  typeData?: ChecklistData | null;
  /** Stored photos to show before the new ones. */
  imageList?: ImageRow[] | null;
  readOnly?: boolean | null;
}

/** An entry of a ticket's or an inspection's history, of the type "image added" or "images added". */
export interface ImageHistoryEntry {
  id?: Id | null;
  localHistoryId?: number | null;
  userAccessId?: Id | null;
  images?: GalleryImage[];
}

export interface HistoryGalleryParams {
  type: Extract<RecordImageType, 'Tickets' | 'Inspections'>;
  itemId?: Id | null;
  localItemId?: number | null;
  historyEntry: ImageHistoryEntry;
  /** Of the ticket or inspection. Photos are deleted only while it is open. */
  status?: string | null;
}

export interface SlideshowImage {
  src: string;
  /** Whether the company's name is drawn onto the picture. */
  showHeader?: boolean;
  showFooter?: boolean;
}

/** The ways into the photo screens. Each of them goes back to the screen that opened it. */
@Injectable({ providedIn: 'root' })
export class ImageScreens {
  private readonly history = inject(HistoryService);
  private readonly browser = inject(BrowserService);
  private readonly modals = inject(ModalService);

  /** To take photos for a record. */
  async openGallery(params: GalleryParams): Promise<void> {
    if (this.browser.isMobileApp()) await this.history.go('member.imageGallery', params);
    else this.modals.openErrorModal('Only available on Mobile');
  }

  async openHistoryEntry(params: HistoryGalleryParams): Promise<void> {
    await this.history.go('member.imageGalleryView', params);
  }

  async openSlideshow(imageList: SlideshowImage[], index = 0): Promise<void> {
    await this.history.go('member.imageViewFromSrc', { imageList, index });
  }
}
