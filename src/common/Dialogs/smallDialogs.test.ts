/*
 * Opens the small dialogs by their services, presses a button by its label and checks the result.
 * "Cancel" in the photo dialog resolves with 0 and doesn't reject.
 */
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

it("shows markup in a form's error as it is written", async () => {
  // Unlike the method of that name in `ModalService`, this one must show "<br>" as letters.
  const read = TestBed.inject(ErrorService).openErrorModal('One<br>Two');
  await shownDialog('One<br>Two');
  await press('OK');
  await read;
});
