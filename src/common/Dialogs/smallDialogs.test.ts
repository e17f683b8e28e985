import { TestBed } from '@angular/core/testing';
import { press, shownDialog } from '@/testing/dialogs';
import { ErrorService } from './errorService';
import { ModalService } from './modalService';

it.each([
  ['Take Photo', 1],
  ['Import Photo', 2],
  ['Cancel', 0],
])('the source of a photo: "%s" is %i', async (label, source) => {
  const dialog = TestBed.inject(ModalService).openImageSelect();
  await shownDialog(label);
  await press(label);
  expect(await dialog.result).toBe(source);
});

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
  const dialog = TestBed.inject(ModalService).openIncludedTypesModal(types);
  const boxes = (await shownDialog('Gutters')).querySelectorAll('input');
  await vi.waitFor(() => expect(boxes[0].checked).toBe(true));
  boxes[0].click();
  boxes[5].click();
  await press(label);
  expect(await dialog.result).toEqual(label === 'Update' ? { ...before, standard: false, hwd: true } : null);
  expect(types).toEqual(before);
});

it("shows markup in a form's error as it is written", async () => {
  const read = TestBed.inject(ErrorService).openErrorModal('One<br>Two');
  await shownDialog('One<br>Two');
  await press('OK');
  await read;
});
