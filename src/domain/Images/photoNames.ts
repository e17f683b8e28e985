import type { Id } from '@/common/Requests/resource';
import type { ImageRow, RecordImageType } from './galleryImage';

/**
 * The second of the save, and the photo's position in its gallery with random digits behind: colleagues save photos in
 * the same second. All have the same length, so that names sort as text.
 */
export function newPhotoName(position: number): string {
  const [random] = crypto.getRandomValues(new Uint32Array(1));
  const digits = String(random).slice(-6).padStart(6, '0');
  return `${Math.floor(Date.now() / 1000)}-${String(position).padStart(3, '0')}${digits}`;
}

const isUnique = (name: string) => /^\d+-\d{9}$/.test(name);

/**
 * The name of a photo's copy on the device. Older names have no random digits and repeat between records, so the record
 * is part of it. One that waits for the sync goes by its own name, since its record may have no id yet.
 */
export function copyNameOf({ name, localImageId }: ImageRow, type: RecordImageType, recordId: Id): string {
  return localImageId || isUnique(name) ? name : `${type}-${recordId}-${name}`;
}
