import type { Id } from '@/common/Requests/resource';
import type { ImageType } from './imageViewService';

/** The kinds of record with many photos. */
export type RecordImageType = Extract<ImageType, 'Tickets' | 'Inspections' | 'Inspects' | 'Checklists'>;

/** Names a photo: a row of the server, or with `localHistoryId` one of an offline store. */
export interface ImageRow {
  name: string;
  id?: Id | null;
  ticketHistoryId?: Id | null;
  inspectionHistoryId?: Id | null;
  inspectToItemId?: Id | null;
  localImageId?: number | null;
  localHistoryId?: number | null;
}

export type ImageStatus = 'UPLOADED' | 'PENDING' | 'RETRY' | 'FAILED';

/** A photo as galleries, viewers and reports hold it. */
export interface GalleryImage {
  /** Also names its file on the device. Empty for a new photo until it is saved. */
  imageName: string;
  /** A data URL; empty for a photo that could not be loaded. */
  data: string;
  status: ImageStatus | null;
  /** Its natural size, where that was asked for. */
  width?: number;
  height?: number;
  /** The server's ids of its row and its history entry. */
  imageId?: Id;
  historyId?: Id;
  /** The same in the offline store, for a photo that waits for the sync. */
  localImageId?: number;
  localHistoryId?: number;
  /** The author of its history entry. */
  userAccessId?: Id;
  /** Taken in the gallery that is open. */
  isNew?: boolean;
  /** Of a new photo: its name among the `UnsavedPhotos`, and who has its picture under `imageName`. */
  draftName?: string;
  isOnServer?: boolean;
  isOnDevice?: boolean;
  /** The server doesn't know the record that it was taken for. */
  hasNoRecord?: boolean;
  /** Deleted in the viewer. */
  toDelete?: 1;
}

/** The same for every screen that takes pictures. */
export const photoSize = { width: 900, height: 900, quality: 100 };

const historyFields: Record<RecordImageType, 'ticketHistoryId' | 'inspectionHistoryId' | null> = {
  Tickets: 'ticketHistoryId',
  Inspections: 'inspectionHistoryId',
  Inspects: null,
  Checklists: null,
};

/** The server's id of the entry that a photo hangs on. */
export const historyIdOf = ({ ticketHistoryId, inspectionHistoryId }: ImageRow) =>
  ticketHistoryId ?? inspectionHistoryId;

export function isRecordImageType(type: unknown): type is RecordImageType {
  return typeof type === 'string' && Object.hasOwn(historyFields, type);
}

export function toGalleryImage(row: ImageRow, type: RecordImageType, data: string): GalleryImage {
  const image = { imageName: row.name, data, status: null };
  if (row.localImageId) {
    return { ...image, localImageId: row.localImageId, localHistoryId: row.localHistoryId ?? undefined };
  }
  const field = historyFields[type];
  return { ...image, imageId: row.id ?? undefined, historyId: (field && row[field]) ?? undefined };
}

export function asDataUrl(base64: string): string {
  return base64.startsWith('data:') ? base64 : `data:image/jpeg;base64,${base64}`;
}

export function asBase64(picture: string): string {
  return picture.slice(picture.indexOf(',') + 1);
}
