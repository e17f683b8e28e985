/*
 * Drives the unsaved-changes question from both ends: clicks on guarded buttons, and direct calls
 * to the service that they share. Each test first creates unsaved changes, by the flag, by a
 * followed draft or by text typed into a form. It then starts a way out, waits for the dialog and
 * presses one of its two buttons. "Go Back" must leave the changes counted, while "Don't Save"
 * must let the action run and clear the flag and the followed drafts.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { ScreenSave } from '@/common/Forms/screenSave';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { pause } from '@/common/Utils/pause';
import { press, shownDialog } from '@/testing/dialogs';
import { CheckChanges } from './checkChanges';
import { CheckChangesService } from './checkChangesService';

@Component({
  selector: 'sv-test-bar',
  template: `
    <button svCheckChanges (checkClick)="leave()">Home</button>
    <button svCheckChanges="false" (checkClick)="leave()">Off</button>
  `,
  imports: [CheckChanges],
})
class TestBar {
  readonly leave = vi.fn();
}

describe('unsaved changes', () => {
  it('are asked about before a guarded control acts', async () => {
    const fixture = TestBed.createComponent(TestBar);
    await fixture.whenStable();
    const { leave } = fixture.componentInstance;
    const service = TestBed.inject(CheckChangesService);
    const home = fixture.nativeElement.querySelector('button') as HTMLButtonElement;

    // With nothing unsaved the guard calls the action within the click itself, so the count can be
    // read without waiting.
    home.click();
    expect(leave).toHaveBeenCalledTimes(1);

    service.setCheckChanges(true);
    home.click();
    await shownDialog('Changes NOT Saved');
    await press('Go Back');
    expect(leave).toHaveBeenCalledTimes(1);
    expect(service.getCheckChanges()).toBe(true);

    // The flag outlived "Go Back", so the same click asks again. The count of 2 is the first,
    // unasked click plus this "Don't Save".
    home.click();
    await shownDialog('Changes NOT Saved');
    await press("Don't Save");
    expect(leave).toHaveBeenCalledTimes(2);
    expect(service.getCheckChanges()).toBe(false);

    // The flag is already cleared here, so a working guard would act at once and make the count 3.
    // That it stays at 2 shows that "false" stops the click before the guard.
    fixture.nativeElement.querySelectorAll('button')[1].click();
    expect(leave).toHaveBeenCalledTimes(2);
  });

  it('are asked about once, for the latest way out', async () => {
    const service = TestBed.inject(CheckChangesService);
    service.setCheckChanges(true);
    // Neither call is awaited yet: each runs as far as opening its dialog before it returns. The
    // second dialog therefore dismisses the first, whose answer counts as "Go Back" and gives
    // false.
    const first = service.mayLeave();
    const second = service.mayLeave();
    expect(await first).toBe(false);
    await shownDialog('Changes NOT Saved');
    await press("Don't Save");
    expect(await second).toBe(true);
  });

  it('are asked about at once, though a busy phone has not drawn the edit yet', async () => {
    const service = TestBed.inject(CheckChangesService);
    const draft = new RecordDraft({ city: 'Portland' });
    // `follow` injects the `DestroyRef` that ends the following, so it has to run in an injection
    // context.
    TestBed.runInInjectionContext(() => service.follow(() => draft.isChanged()));
    TestBed.tick();
    const leave = vi.fn();

    // No tick comes between this edit and the guard. The service must compute the followed signal
    // when it is asked, not rely on an effect having run.
    draft.change({ city: 'Salem' });
    service.guard(leave);
    await shownDialog('Changes NOT Saved');
    expect(leave).not.toHaveBeenCalled();
    await press("Don't Save");
    expect(leave).toHaveBeenCalledTimes(1);
    // The draft still holds Salem and differs from Portland. The answer is false because "Don't
    // Save" overwrote the followed signal, not because the draft was reset.
    expect(service.getCheckChanges()).toBe(false);
  });

  it('include what a field takes only when it loses the focus', async () => {
    const service = TestBed.inject(CheckChangesService);
    // The field must be in the document, since a detached element can't take the focus and so
    // wouldn't lose it either.
    const field = document.body.appendChild(document.createElement('input'));
    field.addEventListener('blur', () => service.setCheckChanges(true));
    // Both ways out must end the typing before they look for changes: the flag is set by the blur
    // handler, and a check made earlier would find nothing and leave. "Go Back" keeps the flag, so
    // each round starts by clearing it.
    for (const leave of [() => service.guard(() => undefined), () => void service.mayLeave()]) {
      service.setCheckChanges(false);
      field.focus();
      leave();
      await shownDialog('Changes NOT Saved');
      await press('Go Back');
    }
    field.remove();
  });

  describe('in a form that follows none', () => {
    const formWith = (field: string, wayBack = 'Cancel') => {
      // Matches the selector by which the service finds the way back. The spaces around the label
      // make the test depend on its trimming.
      const header = `<header id="mainMenuMobile"><button class="left"> ${wayBack} </button></header>`;
      document.body.innerHTML = header + field;
      const typed = document.querySelector<HTMLElement>('input, [contenteditable]')!;
      // Creating the service also adds the document's input listener, so this has to happen before
      // a test dispatches an event.
      return { service: TestBed.inject(CheckChangesService), typed };
    };
    // It must bubble to reach the listener on the document, and be an `InputEvent`, since a plain
    // event leaves no mark on the field.
    const text = new InputEvent('input', { bubbles: true });
    beforeEach(() => startApp());
    afterEach(() => document.body.replaceChildren());

    // With "Cancel" typed text counts anywhere on the page; with another label it counts only
    // inside `data-form`. Hence the second row has that attribute and the first needs none.
    it.each([
      ['Cancel', '<div contenteditable></div>'],
      ['Back', '<div data-form><input></div>'],
    ])('are asked about before an alert drops them, and not at its "%s"', async (wayBack, field) => {
      const { service, typed } = formWith(field, wayBack);
      expect(await service.mayInterrupt()).toBe(true);
      typed.dispatchEvent(text);
      // Leaving by the screen's own control looks at the flag and the followed drafts, not at the
      // mark on the field, so it passes where an interruption has to ask.
      expect(await service.mayLeave()).toBe(true);
      const answer = service.mayInterrupt();
      await shownDialog('Changes NOT Saved');
      await press('Go Back');
      expect(await answer).toBe(false);
      // The mark lives on the element, so the unsaved text stops counting as soon as the field is
      // gone.
      typed.remove();
      expect(await service.mayInterrupt()).toBe(true);
    });

    it('are asked about by an alert that comes during a save only once that has failed', async () => {
      const { service, typed } = formWith('<input>');
      typed.dispatchEvent(text);
      const saving = TestBed.inject(ScreenSave);
      const failure = new RequestFailure('refused', 500, 'No');
      // Deliberately not awaited: the interruption has to arrive while the write is still pending.
      void saving.run({ write: () => pause(50).then(() => ({ outcome: 'failed', failure })) });
      const answer = service.mayInterrupt();
      await shownDialog('could not be saved');
      // One dialog means that the question is still held back. It follows once the failure has
      // been acknowledged with "OK".
      expect(document.querySelectorAll('.svDialog')).toHaveLength(1);
      await press('OK');
      await shownDialog('Changes NOT Saved');
      await press('Go Back');
      expect(await answer).toBe(false);

      // The field is still marked after "Go Back", so the interruption waits for this save too. By
      // the time it looks again, `leave` has removed the field, and it passes without asking.
      const write = () => pause(50).then(() => ({ outcome: 'saved', data: undefined }) as const);
      void saving.run({ write, leave: () => typed.remove() });
      expect(await service.mayInterrupt()).toBe(true);
    });

    // Each row fails a different condition: the search type is excluded, the tick raises a plain
    // event, "Back" without `data-form` doesn't count, and `data-followed` excludes the fields
    // within it.
    it.each([
      ['a search', '<input type="search">', 'Cancel', text],
      ['a tick', '<input type="checkbox">', 'Cancel', new Event('input', { bubbles: true })],
      ['a screen that saves by itself', '<input>', 'Back', text],
      ['a screen that follows its own, behind an editor', '<p data-followed><input></p>', 'Cancel', text],
    ])('are none in %s', async (_, field, wayBack, event) => {
      const { service, typed } = formWith(field, wayBack);
      typed.dispatchEvent(event);
      expect(await service.mayInterrupt()).toBe(true);
    });
  });

  it('count again at the next edit when the screen stays after "Don\'t Save"', async () => {
    const service = TestBed.inject(CheckChangesService);
    const draft = new RecordDraft({ city: 'Portland' });
    TestBed.runInInjectionContext(() => service.follow(() => draft.isChanged()));
    draft.change({ city: 'Salem' });
    TestBed.tick();
    service.showModal();
    await shownDialog('Changes NOT Saved');
    await press("Don't Save");

    // The draft differed from Portland before this edit as well. What counts again is the edit
    // itself: it makes the linked signal recompute and drop the false that "Don't Save" had set.
    draft.change({ city: 'Bend' });
    TestBed.tick();
    expect(service.getCheckChanges()).toBe(true);
  });

  it.each(['authenticate.login', 'member.review'])(
    'and the question about them end on the way to %s',
    async (state) => {
      const { router } = await startApp();
      const service = TestBed.inject(CheckChangesService);
      service.setCheckChanges(true);
      // Nobody answers this question. The successful transition alone must clear the flag and
      // dismiss the dialog.
      const question = service.showModal();
      await router.go(state);
      expect([service.getCheckChanges(), question.ended]).toEqual([false, true]);
    },
  );
});
