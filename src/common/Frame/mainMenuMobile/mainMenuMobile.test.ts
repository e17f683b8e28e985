/*
 * Taps the header's rendered buttons and checks which actions run, which events are heard and
 * which screen is reached. Each test starts with openEditor and fills the frame as a screen would.
 * tap renders before it clicks and then waits one timer turn, so quick promises have settled when
 * it returns; slower steps need vi.waitFor. Promises that are held open stand for actions still
 * running.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { press, shownDialog } from '@/testing/dialogs';
import { bidSelectConst } from '@/wiring/storageKeys';
import { borrowHeader } from '../borrowHeader';
import { heard, startFramed } from '../testing/framedApp';
import { MainMenuMobile } from './mainMenuMobile';

/**
 * Registered under "member."; the two proposal states are where the way back from a single preview
 * can lead.
 */
const states = ['editor', 'view', 'bids', 'bids.bid', 'bids.bid.proposal', 'bids.bid.proposal2'];

/** On an editor that was opened from the home screen. */
async function openEditor() {
  const app = await startFramed(
    MainMenuMobile,
    states.map((name) => `member.${name}`),
  );
  // Makes home the step behind the editor, so a plain step back ends on member.home.
  await app.router.go('member.editor');
  // Names of the screens behind the current one, oldest first.
  const wayBack = () =>
    TestBed.inject(HistoryService)
      .getHistory()
      .map(({ name }) => name);
  return { ...app, wayBack, screen: () => app.router.current.name };
}

describe("a screen's action", () => {
  // Each row names a part and the field that holds its button's text, which is template for the
  // centre and innerText elsewhere.
  it.each([
    ['navigationDisplay', 'innerText'],
    ['headerContent', 'template'],
    ['menuOption', 'innerText'],
    ['secondaryMenuOption', 'innerText'],
  ])('in %s runs once at a time, and again after it has failed', async (part, text) => {
    const { frame, tap } = await openEditor();
    // headerAction reports a failure here, so the spy also tells when the failed run is over.
    const reported = vi.spyOn(TestBed.inject(ErrorHandler), 'handleError').mockReturnValue();
    let fail!: (error: Error) => void;
    // Stays pending until fail is called, so the second tap comes during the first run.
    const click = vi.fn(() => new Promise((_, reject) => (fail = reject)));
    frame.fill({ [part]: { [text]: 'Go', click } });

    await tap('Go');
    await tap('Go');
    expect(click).toHaveBeenCalledTimes(1);
    fail(new Error('No'));
    await vi.waitFor(() => expect(reported).toHaveBeenCalled());
    await tap('Go');
    expect(click).toHaveBeenCalledTimes(2);
  });

  it('leads back only once it has succeeded', async () => {
    const { frame, tap, screen } = await openEditor();
    vi.spyOn(TestBed.inject(ErrorHandler), 'handleError').mockReturnValue();
    // Only the first call rejects; later ones return undefined, which counts as success.
    const click = vi.fn().mockRejectedValueOnce(new Error('No'));
    frame.fill({ menuOption: { innerText: 'Save', click, goBack: true } });
    await tap('Save');
    expect(screen()).toBe('member.editor');
    await tap('Save');
    await vi.waitFor(() => expect(screen()).toBe('member.home'));
  });

  it("that ends late neither blocks the next screen's nor leads back from there", async () => {
    const { frame, tap, router, screen } = await openEditor();
    let finish!: (value: unknown) => void;
    const slow = () => new Promise((resolve) => (finish = resolve));
    frame.fill({ menuOption: { innerText: 'Save', click: slow, goBack: true } });
    await tap('Save');

    await router.go('member.view');
    const next = vi.fn(() => new Promise(() => undefined));
    // fill merges, so this replaces the action alone. The slow one is then no longer the current
    // action.
    frame.fill({ menuOption: { click: next } });
    await tap('Save');
    expect(next).toHaveBeenCalled();
    // run compares the finished action with the current one, finds another and gives false, so
    // goBack isn't emitted.
    finish(undefined);
    // Also gives the finished action time to do harm before the screen is checked. next never
    // settles, so this tap starts no new run.
    await tap('Save');
    expect(screen()).toBe('member.view');
  });

  it("never runs once its screen is left, nor does the next screen's before it is rendered", async () => {
    const { frame, buttonNames, tap } = await openEditor();
    const [left, next] = [vi.fn(), vi.fn()];
    // Both buttons share one spy, so a call from either part of the header shows up.
    const header = (click: () => void) => ({
      navigationDisplay: { innerText: 'Cancel', click },
      menuOption: { innerText: 'Add', click },
    });
    frame.fill(header(left));
    // Reading the names renders the header, which puts the first screen's buttons in the page.
    expect(buttonNames()).toEqual(['Cancel', 'Add']);

    // Raises the screen number without a render, so the old buttons are still there to be clicked.
    frame.reset({ state: 'member.view', fromButton: false });
    frame.fill(header(next));
    // Clicked directly, because tap would render first and bring the header up to date.
    for (const button of document.querySelectorAll('button')) button.click();
    expect([left.mock.calls, next.mock.calls]).toEqual([[], []]);
    await tap('Add');
    expect(next).toHaveBeenCalledTimes(1);
  });

  it('learns from the split button whether future inspections are meant', async () => {
    const { frame, tap } = await openEditor();
    const click = vi.fn();
    frame.fill({ menuOption: { showSaveMenu: true, click } });
    await tap('Save');
    await tap('More ways to save');
    await tap('Update Future Inspections');
    // A plain save passes undefined and the menu item passes true, so the action can tell them
    // apart by its argument.
    expect(click.mock.calls).toEqual([[undefined], [true]]);
  });
});

describe('the left part', () => {
  it('goes back one screen on a double tap, and none during a save', async () => {
    const { frame, tap, buttonNames, router, screen } = await openEditor();
    await router.go('member.view');
    frame.fill({ navigationDisplay: { displayBack: true } });
    expect(buttonNames()).toEqual(['Back']);
    // The first of two quick clicks, with no wait between them. Two steps back from the view would
    // end on home, one ends on the editor.
    document.querySelector('button')?.click();
    await tap('Back');
    await vi.waitFor(() => expect(screen()).toBe('member.editor'));

    // A write that never ends keeps ScreenSave busy, and the header then stops each tap in the
    // capture phase.
    void TestBed.inject(ScreenSave).run({ write: () => new Promise(() => undefined) });
    await tap('Back');
    expect(screen()).toBe('member.editor');
  });

  it('goes back under a text of its own, and asks first about unsaved changes', async () => {
    const { frame, tap, screen } = await openEditor();
    // overwriteArrow puts the text in place of the arrow. With displayBack and no click, the tap
    // still goes back.
    frame.fill({ navigationDisplay: { displayBack: true, overwriteArrow: true, innerText: 'Cancel' } });
    TestBed.inject(CheckChangesService).setCheckChanges(true);
    await tap('Cancel');
    await shownDialog('Changes NOT Saved');
    expect(screen()).toBe('member.editor');
    await press("Don't Save");
    await vi.waitFor(() => expect(screen()).toBe('member.home'));
  });

  it('closes an editor within a changed screen without a question', async () => {
    const { tap } = await openEditor();
    const changes = TestBed.inject(CheckChangesService);
    changes.setCheckChanges(true);
    const cancel = vi.fn();
    TestBed.runInInjectionContext(borrowHeader)({ title: 'Notes', cancel, save: vi.fn() });
    await tap('Cancel');
    expect(cancel).toHaveBeenCalledTimes(1);
    // The outer screen's changes are still unsaved, so closing the inner editor must leave the
    // mark.
    expect(changes.getCheckChanges()).toBe(true);
  });

  it('goes where the screen says, as an ordinary step', async () => {
    const { frame, tap, router, wayBack } = await openEditor();
    frame.fill({
      navigationDisplay: { displayBack: true, goBackState: 'member.view', backParams: { id: 4 } },
    });
    await tap('Back');
    await vi.waitFor(() => expect(router.is('member.view', { id: 4 })).toBe(true));
    // The editor joins the way back, where a step back would have taken home off it.
    expect(wayBack()).toEqual(['member.home', 'member.editor']);
  });

  it('forgets the way back on a screen with the main menu', async () => {
    const { frame, buttonNames, wayBack } = await openEditor();
    frame.fill({ navigationDisplay: { displayNav: true } });
    // Comes before the look at the history, because the effect that clears it runs with this
    // render.
    expect(buttonNames()).toEqual(['Main menu']);
    expect(wayBack()).toEqual([]);
  });
});

describe('in a preview', () => {
  // Each row gives the event, the stored module, the screen reached and the way back that is left.
  // A single preview picks its proposal screen by module and adds no step; a combined one goes one
  // step back, whatever the module.
  it.each([
    ['To Preview', 'Janitorial', 'member.bids.bid.proposal', ['member.home']],
    ['To Preview', 'Carpet', 'member.bids.bid.proposal2', ['member.home']],
    ['To Combined Preview', 'Janitorial', 'member.home', []],
  ] as const)(
    '%s of %s, back leaves the layout first and then for %s',
    async (kind, selectedModule, target, steps) => {
      const { frame, tap, storage, screen, buttonNames, wayBack } = await openEditor();
      storage.set(bidSelectConst, { selectedModule });
      // A combined preview has its back arrow without asking for it.
      frame.fill({ navigationDisplay: { displayBack: kind === 'To Preview' } });
      TestBed.inject(AppEvents).emit('preview', kind);
      const [layouts, previews] = [heard('showLayout'), heard('showPreview')];

      await tap('Set Layout');
      expect(buttonNames()).toEqual(['Back']);
      await tap('Back');
      // The first Back only leaves the layout: one event each way, and still the same screen.
      expect([layouts.length, previews.length, screen()]).toEqual([1, 1, 'member.editor']);
      expect(buttonNames()).toEqual(['Back', 'Set Layout']);

      await tap('Back');
      await vi.waitFor(() => expect(screen()).toBe(target));
      expect(wayBack()).toEqual(steps);
      // Leaving emits "To Other", which ends the preview mode and takes its button away.
      expect(buttonNames()).not.toContain('Set Layout');
    },
  );
});

it('tells the screen of a choice in the centre', async () => {
  const { frame, tap } = await openEditor();
  const toggles = heard('areaFormToggle');
  const choices: unknown[] = [];
  // Reads the choice when it runs, so the test fails if the frame is filled after the action.
  const click = () => choices.push(frame.headerContent().selected);
  frame.fill({ headerContent: { type: 'options', click, showAreaFormPicker: true } });
  await tap('Option 2');
  await tap('Add');
  expect([choices, toggles, frame.headerContent().showAdd]).toEqual([[1], ['add'], true]);

  // Both empty the form behind them.
  for (const [name, answer] of [
    ['Add', 'Go Back'],
    ['List', "Don't Save"],
  ]) {
    TestBed.inject(CheckChangesService).setCheckChanges(true);
    await tap(name);
    await shownDialog('Changes NOT Saved');
    await press(answer);
  }
  // The first "add" is from the tap before the loop. "Go Back" holds the second one back, and
  // "Don't Save" lets "list" through.
  expect(toggles).toEqual(['add', 'list']);
});
