/*
 * Drives the rename and text input dialogs through the real ModalService and the document, as a
 * user would: type, press, then look at what the handle's `result` gives. The cases cover refused
 * input that leaves the dialog open, and leaving with Escape.
 */
import { TestBed } from '@angular/core/testing';
import { press, shownDialog } from '@/testing/dialogs';
import { DialogDismissed } from './dialogHandle';
import { ModalService } from './modalService';

function type(text: string): void {
  // The last input on the page is taken, as a dialog may hold several or lie over another.
  const field = [...document.querySelectorAll<HTMLInputElement>('.svDialog input')].at(-1)!;
  field.value = text;
  field.dispatchEvent(new Event('input', { bubbles: true }));
}

describe('editing dialogs', () => {
  const verify = vi.fn<(text: string) => Promise<void>>();

  it('refuse an empty name and keep what was typed', async () => {
    const modals = TestBed.inject(ModalService);
    const rename = modals.openEditItemNameModal({ name: 'Lobby', prevName: 'Hall', maxLength: 255 });
    await shownDialog('(originally Hall)');
    type('');
    document.querySelector<HTMLButtonElement>('.svDialog [matbutton=filled]')!.click();
    await shownDialog('Enter Name');
    await press('OK');
    // A blank isn't empty, so it passes as a name and comes back untrimmed.
    type(' ');
    await press('Save');
    expect(await rename.result).toBe(' ');
  });

  it('take e-mail addresses and stay open while one is wrong', async () => {
    const modals = TestBed.inject(ModalService);
    const ask = modals.openTextInputModal({
      title: 'Contact Email Address',
      initial: 'ann@x.com,bob@x.com',
      isEmailChips: true,
      validateEmail: verify,
    });
    await shownDialog('bob@x.com');
    // A phone's keyboard reports the text only, not the key.
    type('cy@x.com;di@x.com');
    await shownDialog('cy@x.com');

    // The first save fails the check. The message has to appear with its tags as plain text, and
    // the dialog must survive it for a second try.
    verify.mockRejectedValueOnce(new Error('<b>cy@x.com</b> is an invalid email address'));
    document.querySelector<HTMLButtonElement>('.svDialog [matbutton=filled]')!.click();
    await shownDialog('<b>cy@x.com</b> is an invalid email address');
    await press('OK');

    verify.mockResolvedValueOnce();
    await press('Save');
    // The two addresses typed with a semicolon come back joined by commas, after the initial ones.
    expect(await ask.result).toBe('ann@x.com,bob@x.com,cy@x.com,di@x.com');
  });

  it('change nothing after Escape', async () => {
    const ask = TestBed.inject(ModalService).openTextInputModal({ title: 'Name' });
    const dialog = await shownDialog('Name');
    // It has to bubble, because the overlay library listens for keys on the body.
    dialog.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true }));
    await expect(ask.result).rejects.toBeInstanceOf(DialogDismissed);
  });
});
