import type { ModalService } from '@/common/Dialogs/modalService';

/** `needs` has a message for each input, and whether that is there. All that are missing are told at once. */
export function hasAll(modals: ModalService, needs: Record<string, unknown>): boolean {
  const errors = Object.keys(needs).filter((message) => !needs[message]);
  if (errors.length) modals.openErrorModal(errors.join('<br/>'));
  return !errors.length;
}
