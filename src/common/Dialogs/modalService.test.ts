/*
 * Opens dialogs through the services and looks at what they leave on the page: that a second tap
 * opens nothing, that code which never loads is given up, what answers and dismissals give back,
 * and which element has the focus afterwards. Dialog code is loaded on demand, so the tests wait
 * for a text with `shownDialog` before they press a button or read the page.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import { AppEvents } from '@/common/Utils/appEvents';
import { msg } from '@/common/Utils/msg';
import { press, shownDialog } from '@/testing/dialogs';
import { DialogDismissed } from './dialogHandle';
import { DialogOpener } from './dialogOpener';
import { ModalService } from './modalService';

it('a dialog opens once, however quick the second tap, and again when it is closed', async () => {
  const modals = TestBed.inject(ModalService);
  const ask = () => modals.openTextInputModal({ title: 'Name' });
  const first = ask();
  // Asked in the same turn as the first, before its code can have loaded, so the refusal can't
  // rest on a dialog already on the page.
  await expect(ask().result).rejects.toBeInstanceOf(DialogDismissed);
  await shownDialog('Name');
  expect([document.querySelectorAll('.svDialog').length, ask().ended]).toEqual([1, true]);
  first.close(null);
  // Nothing is awaited after the close: the dialog must be free to open again at once.
  const next = ask();
  expect(next.ended).toBe(false);
  next.dismiss();
});

it('the code of a dialog is waited for no longer than a reply', async () => {
  const dialogs = TestBed.inject(DialogOpener);
  const told = new Promise<void>((tell) => TestBed.inject(AppEvents).on('dialogNotOpened', tell));
  // This promise never settles, so only the time limit can end the wait.
  const load = () => new Promise<never>(() => undefined);
  vi.useFakeTimers();
  // Both expectations are attached before the clock moves. A rejection without a handler at that
  // moment would be reported as unhandled.
  const failed = expect(dialogs.fetch(load)).rejects.toThrow();
  const dismissed = expect(dialogs.open(load, { windowClass: 'late' }).result).rejects.toThrow(
    DialogDismissed,
  );
  await vi.advanceTimersByTimeAsync(requestTimeLimit);
  vi.useRealTimers();
  await Promise.all([failed, dismissed, told]);
  expect(dialogs.isAnyOpen()).toBe(false);
});

describe('standard dialogs', () => {
  it('ask and give the answer', async () => {
    const question = TestBed.inject(ModalService).openOkCancelModal('Remove <b>it</b>?', '', {
      okLabel: 'Yes',
    });
    expect((await shownDialog('Remove')).querySelector('b')?.textContent).toBe('it');
    await press('Yes');
    expect(await question.result).toBe(true);
  });

  it('show names as they are and drop scripts', async () => {
    // `msg` escapes only the name put into it; the image is added as plain markup and has to be
    // cleaned when it is shown.
    const handle = TestBed.inject(ModalService).openErrorModal(
      msg`${'A<B & "C"'} is taken` + '<img src=x onerror="globalThis.hacked=1">',
    );
    const dialog = await shownDialog('is taken');
    expect(dialog.textContent).toContain('A<B & "C" is taken');
    // Without an image the result would be undefined, not false, so this also shows that the image
    // stays and only its handler goes.
    expect(dialog.querySelector('img')?.hasAttribute('onerror')).toBe(false);
    handle.close();
  });

  it('let a notice go after two seconds, and keep a lasting one', async () => {
    const modals = TestBed.inject(ModalService);
    const lasting = modals.openLastingNotification('Working');
    await shownDialog('Working');
    // The notice starts its timer when its component is created, so the fake clock must be there
    // before it opens. Only `setTimeout` is replaced.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    const notice = modals.openNotificationModal('Note added');
    await shownDialog('Note added');
    vi.advanceTimersByTime(2000);
    vi.useRealTimers();
    expect([notice.ended, lasting.ended]).toEqual([true, false]);
    lasting.close();
  });

  it('reject when a forced log-out dismisses them', async () => {
    const question = TestBed.inject(ModalService).openOkCancelModal('Sure?');
    TestBed.inject(DialogOpener).dismissAll();
    await expect(question.result).rejects.toBeInstanceOf(DialogDismissed);
    // The element may leave the page later than the result rejects, hence the polling.
    await vi.waitFor(() => expect(document.querySelector('.svDialog')).toBeNull());
  });
});

/** Who has the focus once that dialog has opened over the control, which had it before. */
async function focusOver(control: string, text: string, open: (modals: ModalService) => unknown) {
  const host = document.body.appendChild(document.createElement('div'));
  host.innerHTML = control;
  const focused = host.firstElementChild as HTMLElement;
  focused.focus();
  open(TestBed.inject(ModalService));
  await shownDialog(text);
  await TestBed.inject(ApplicationRef).whenStable();
  // Read before the dialogs are dismissed and the host is removed, since both can move the focus.
  const { activeElement } = document;
  TestBed.inject(DialogOpener).dismissAll();
  host.remove();
  return activeElement === focused ? 'control' : activeElement?.localName;
}

const keepsFocus = async (...over: Parameters<typeof focusOver>) => (await focusOver(...over)) === 'control';

// A sync message has no buttons, so it opens with the focus setting "typing": a control that takes
// text keeps the focus, while a checkbox or a button, which a key press could set off again, loses
// it.
it.each([
  ['<input inputmode="decimal">', true],
  ['<textarea></textarea>', true],
  ['<div contenteditable="true" tabindex="0">Notes</div>', true],
  ['<input type="checkbox">', false],
  ['<button>Delete</button>', false],
])('a sync leaves the focus in %s: %s', async (control, isKept) => {
  expect(await keepsFocus(control, 'syncing', (modals) => modals.openSyncModal())).toBe(isKept);
});

// The first two rely on that same default. The loading dialog asks for the focus itself and so
// takes it even from a text field.
it.each<[string, boolean, (modals: ModalService) => unknown]>([
  ['Photo saved', true, (modals) => modals.openNotificationModal('Photo saved')],
  ['sent later', true, (modals) => modals.openSaveModal('queued')],
  ['Loading...', false, (modals) => modals.openLoadingModal()],
])('"%s" leaves the focus in a text field: %s', async (text, isKept, open) => {
  expect(await keepsFocus('<input>', text, open)).toBe(isKept);
});

// Over a text control the focus goes to the dialog's container, where a typed blank presses
// nothing. Over a button there is no typing to guard against, and a button of the dialog gets it.
it.each([
  ['<textarea></textarea>', 'cdk-dialog-container'],
  ['<div contenteditable="true" tabindex="0">Notes</div>', 'cdk-dialog-container'],
  ['<button>Delete</button>', 'button'],
])('the next blank answers no question that opens over a note: %s', async (control, focused) => {
  // Without a layout no button would count as visible.
  const layout = vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(48);
  const ask = (modals: ModalService) => modals.openOkCancelModal('Completed?');
  expect(await focusOver(control, 'Completed?', ask)).toBe(focused);
  layout.mockRestore();
});
