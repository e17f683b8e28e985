import type { Id } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import type { GalleryImage } from '@/domain/Images/galleryImage';
import type { ImageType } from '@/domain/Images/imageViewService';
import type { SessionUser } from '@/wiring/sessionUser';

export interface ViewedImage {
  type: ImageType | null;
  status?: string | null;
  readOnly?: boolean | null;
  authorId?: Id;
}

export function mayDeleteImage(
  { type, status, readOnly, authorId }: ViewedImage,
  user: Partial<SessionUser>,
): boolean {
  const hasFull = (flag: string | null | undefined) => flag === '1' && user.isAppRestricted === '0';
  switch (type) {
    case 'Tickets':
    case 'Inspections': {
      // The right to tickets decides for inspections too.
      const isAllowed =
        hasFull(user.access_tickets_full) || (!!authorId && sameText(authorId, user.userAccessId));
      return isAllowed && (status || 'Open') === 'Open';
    }
    case 'Checklists':
      return hasFull(user.access_checklists_full) || !readOnly;
    case 'Customers':
    case 'CustomerBuildings':
      return !readOnly;
    default:
      return false;
  }
}

/** By name, as text. Those without a name yet come last, in their order. */
export function sortedByName(images: readonly GalleryImage[]): GalleryImage[] {
  const named = images.filter(({ imageName }) => imageName);
  named.sort((a, b) => Number(a.imageName > b.imageName) - Number(a.imageName < b.imageName));
  return [...named, ...images.filter(({ imageName }) => !imageName)];
}

export const isKept = ({ toDelete }: GalleryImage) => !toDelete;
