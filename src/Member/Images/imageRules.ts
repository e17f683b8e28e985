/*
 * Decides whether a viewed photo may be deleted, and gives the galleries their order and their
 * filter for deleted photos. The functions keep no state and leave the lists they are given
 * unchanged.
 */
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
  /** Of a rated item's photo: whether the user has started the inspection. */
  startedInspection?: boolean;
}

export function mayDeleteImage(
  { type, status, readOnly, authorId, startedInspection }: ViewedImage,
  user: Partial<SessionUser>,
): boolean {
  // Both values are compared as text, so a user record without `isAppRestricted` counts as
  // restricted.
  const hasFull = (flag: string | null | undefined) => flag === '1' && user.isAppRestricted === '0';
  switch (type) {
    case 'Inspects': {
      const isAllowed =
        user.access_inspections_full === '1' ||
        (user.access_inspections_mobile === '1' && !!startedInspection);
      // An empty or missing status counts as open.
      return isAllowed && (status || 'Open') === 'Open';
    }
    case 'Tickets':
    case 'Inspections': {
      // The right to tickets decides for inspections too.
      const isAllowed =
        hasFull(user.access_tickets_full) || (!!authorId && sameText(authorId, user.userAccessId));
      return isAllowed && (status || 'Open') === 'Open';
    }
    case 'Checklists':
      // The full right outweighs `readOnly`. Without it, a checklist's photo can be deleted unless
      // it is read-only.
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
  // `filter` makes a new array, so sorting in place doesn't touch the caller's.
  const named = images.filter(({ imageName }) => imageName);
  // Gives 1, -1 or 0 by plain text comparison: "10.jpg" comes before "9.jpg", and capitals before
  // small letters. Equal names keep their order.
  named.sort((a, b) => Number(a.imageName > b.imageName) - Number(a.imageName < b.imageName));
  return [...named, ...images.filter(({ imageName }) => !imageName)];
}

export const isKept = ({ toDelete }: GalleryImage) => !toDelete;
