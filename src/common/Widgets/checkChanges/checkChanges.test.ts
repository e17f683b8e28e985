import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { RecordDraft } from '@/common/Forms/recordDraft';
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
