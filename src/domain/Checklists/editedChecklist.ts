/*
 * Applies one saved change to lists that are already in memory, without altering the arrays or
 * rows it is given. A change that concerns none of the rows gives back the very same array, so a
 * caller can tell by identity that nothing changed.
 */
import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { ChecklistAreaImage, ShownChecklist } from './checklist';

/** With the new photos of its areas, and without the deleted ones. */
export function imagesWithChange(
  images: ChecklistAreaImage[],
  { kind, target, fields, saved }: Change,
  isHere: (areaId: string) => boolean,
): ChecklistAreaImage[] {
  if (kind === 'delete') {
    const others = images.filter(({ id }) => !sameText(id, target));
    return others.length < images.length ? others : images;
  }
  // The id is taken from the saved answer. Without one there is nothing to tell the new photo by,
  // so the list stays as it is.
  const id = (saved?.data as { id?: string } | undefined)?.id;
  if (kind !== 'create' || !id || !isHere(String(fields['checklistAreaId'] as string))) return images;
  // A list read after the save already holds the photo, which must not be added twice.
  if (images.some((image) => sameText(image.id, id))) return images;
  const { checklistAreaId, name } = fields as unknown as ChecklistAreaImage;
  return [...images, { id: String(id), checklistAreaId, name }];
}

const closing = 'setResultForActiveChecklistsInTicket';

/** Without a deleted one, and with those of a closed ticket as results. */
export function checklistsWithChange(rows: ShownChecklist[], { target, fields }: Change): ShownChecklist[] {
  if (target === closing) {
    const isClosed = ({ ticketId }: ShownChecklist) => sameText(ticketId, fields['ticketId'] as string);
    // Closing a ticket removes no row: its checklists stay in place as copies with `isResults`
    // set.
    return rows.some(isClosed) ? rows.map((row) => (isClosed(row) ? { ...row, isResults: '1' } : row)) : rows;
  }
  if (target !== 'deleteChecklist') return rows;
  const others = rows.filter(({ id }) => !sameText(id, fields['checklistId'] as string));
  return others.length < rows.length ? others : rows;
}
