/*
 * Opens the dialog, flips two boxes and closes it by either button, then checks both the answer
 * and the caller's object.
 */
import { TestBed } from '@angular/core/testing';
import { press, shownDialog } from '@/testing/dialogs';
import { IncludedTypesDialog } from './includedTypesDialog';

it.each(['Update', 'Cancel'])('the kinds of window work change only in a copy, on "%s"', async (label) => {
  const types = {
    standard: true,
    screens: false,
    sliding: true,
    grids: false,
    french: false,
    hwd: false,
    gutters: false,
  };
  const before = { ...types };
  const dialog = TestBed.inject(IncludedTypesDialog).openIncludedTypesModal(types);
  const boxes = (await shownDialog('Gutters')).querySelectorAll('input');
  // Forms fill the boxes asynchronously, and an earlier click would start from an unticked box.
  await vi.waitFor(() => expect(boxes[0].checked).toBe(true));
  boxes[0].click();
  // Boxes follow the order of the labels, so 5 is `hwd`.
  boxes[5].click();
  await press(label);
  expect(await dialog.result).toEqual(label === 'Update' ? { ...before, standard: false, hwd: true } : null);
  expect(types).toEqual(before);
});
