import { TestBed } from '@angular/core/testing';
import { msg } from '@/common/Utils/msg';
import { DialogDismissed } from './dialogHandle';
import { DialogOpener } from './dialogOpener';
import { ModalService } from './modalService';

async function shown(): Promise<HTMLElement> {
  return vi.waitFor(() => {
    const dialog = document.querySelector<HTMLElement>('.svDialog sv-message-dialog');
    expect(dialog?.textContent?.trim()).toBeTruthy();
    return dialog as HTMLElement;
  });
}

function press(label: string): void {
  [...document.querySelectorAll('button')].find((button) => button.textContent?.trim() === label)?.click();
}

describe('standard dialogs', () => {
  it('ask and give the answer', async () => {
    const question = TestBed.inject(ModalService).openOkCancelModal('Remove <b>it</b>?', '', {
      okLabel: 'Yes',
    });
    expect((await shown()).querySelector('b')?.textContent).toBe('it');
    press('Yes');
    expect(await question.result).toBe(true);
  });

  it('show names as they are and drop scripts', async () => {
    const handle = TestBed.inject(ModalService).openErrorModal(
      msg`${'A<B & "C"'} is taken` + '<img src=x onerror="globalThis.hacked=1">',
    );
    const dialog = await shown();
    expect(dialog.textContent).toContain('A<B & "C" is taken');
    expect(dialog.querySelector('img')?.hasAttribute('onerror')).toBe(false);
    handle.close();
  });

  it('reject when a forced log-out dismisses them', async () => {
    const question = TestBed.inject(ModalService).openOkCancelModal('Sure?');
    TestBed.inject(DialogOpener).dismissAll();
    await expect(question.result).rejects.toBeInstanceOf(DialogDismissed);
    await vi.waitFor(() => expect(document.querySelector('.svDialog')).toBeNull());
  });
});
