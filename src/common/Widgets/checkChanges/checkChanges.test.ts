import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { ScreenSave } from '@/common/Forms/screenSave';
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

    home.click();
    expect(leave).toHaveBeenCalledTimes(1);

    service.setCheckChanges(true);
    home.click();
    await shownDialog('Changes NOT Saved');
    await press('Go Back');
    expect(leave).toHaveBeenCalledTimes(1);
    expect(service.getCheckChanges()).toBe(true);

    home.click();
    await shownDialog('Changes NOT Saved');
    await press("Don't Save");
    expect(leave).toHaveBeenCalledTimes(2);
    expect(service.getCheckChanges()).toBe(false);

    fixture.nativeElement.querySelectorAll('button')[1].click();
    expect(leave).toHaveBeenCalledTimes(2);
  });

  it('are asked about once, for the latest way out', async () => {
    const service = TestBed.inject(CheckChangesService);
    service.setCheckChanges(true);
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
    TestBed.runInInjectionContext(() => service.follow(() => draft.isChanged()));
    TestBed.tick();
    const leave = vi.fn();

    draft.change({ city: 'Salem' });
    service.guard(leave);
    await shownDialog('Changes NOT Saved');
    expect(leave).not.toHaveBeenCalled();
    await press("Don't Save");
    expect(leave).toHaveBeenCalledTimes(1);
    expect(service.getCheckChanges()).toBe(false);
  });

  it('include what a field takes only when it loses the focus', async () => {
    const service = TestBed.inject(CheckChangesService);
    const field = document.body.appendChild(document.createElement('input'));
    field.addEventListener('blur', () => service.setCheckChanges(true));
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
      const header = `<header id="mainMenuMobile"><button class="left"> ${wayBack} </button></header>`;
      document.body.innerHTML = header + field;
      const typed = document.body.lastElementChild as HTMLInputElement;
      return { service: TestBed.inject(CheckChangesService), typed };
    };
    const text = new InputEvent('input', { bubbles: true });
    const busy = vi.fn(() => false);
    beforeEach(() => {
      TestBed.configureTestingModule({ providers: [{ provide: ScreenSave, useValue: { busy } }] });
    });
    afterEach(() => document.body.replaceChildren());

    it('are asked about before an alert drops them, and not at its "Cancel"', async () => {
      const { service, typed } = formWith('<div contenteditable></div>');
      expect(await service.mayInterrupt()).toBe(true);
      typed.dispatchEvent(text);
      expect(await service.mayLeave()).toBe(true);
      const answer = service.mayInterrupt();
      await shownDialog('Changes NOT Saved');
      await press('Go Back');
      expect(await answer).toBe(false);
      busy.mockReturnValueOnce(true);
      expect(await service.mayInterrupt()).toBe(true);
      typed.remove();
      expect(await service.mayInterrupt()).toBe(true);
    });

    it.each([
      ['a search', '<input type="search">', 'Cancel', text],
      ['a tick', '<input type="checkbox">', 'Cancel', new Event('input', { bubbles: true })],
      ['a screen that saves by itself', '<input>', 'Back', text],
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
      const question = service.showModal();
      await router.go(state);
      expect([service.getCheckChanges(), question.ended]).toEqual([false, true]);
    },
  );
});
