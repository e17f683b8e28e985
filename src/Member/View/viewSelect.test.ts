/*
 * Drives the choosing viewer through its page and the member frame: pages are turned by their
 * labelled buttons, while choosing, saving and cancelling use the click handlers that the viewer
 * put in the frame. openViewer registers a state, enters it with the save function under test and
 * returns these actions. One test covers a failed save followed by a good one, the other leaving
 * without a save.
 */
import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouter } from '@uirouter/angular';
import { startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PinchZoom } from '@/common/Widgets/pinchZoom/pinchZoom';
import { press, shownDialog } from '@/testing/dialogs';
import { HighlightPage } from './highlightPage';
import { ViewSelectHighlightController } from './viewSelect';

/** jsdom lays nothing out, so there is nothing to zoom. */
@Component({ selector: 'sv-pinch-zoom', template: '<ng-content />' })
class WithoutZoom {
  readonly label = input('');
  readonly pageWidth = input(0);
}

/**
 * pages('-alt') gives /one-alt.png and /two-alt.png, so a picture's source tells both the page and
 * the version.
 */
const pages = (version: string) =>
  ['one', 'two'].map((name) => ({ src: `/${name}${version}.png`, showHeader: true }));

async function openViewer(saveFunction: () => unknown) {
  TestBed.configureTestingModule({ providers: [MemberFrame] });
  TestBed.overrideComponent(HighlightPage, {
    remove: { imports: [PinchZoom] },
    add: { imports: [WithoutZoom] },
  });
  const { router } = await startApp();
  const params = {
    imageList: pages(''),
    imageListAlt: pages('-alt'),
    defaultList: [{ selected: 0 }, { selected: 1 }],
    index: 1,
    goBack: 'member.home',
    backParams: null,
  };
  // The save function is passed on entering instead, because the router calls a function given as
  // a default to get the value.
  TestBed.inject(UIRouter).stateRegistry.register({
    name: 'member.viewSelect',
    params: { ...params, saveFunction: null },
  });
  await router.go('member.viewSelect', { saveFunction });
  // Only now, since the viewer reads its parameters from the router while it is constructed.
  const fixture = TestBed.createComponent(ViewSelectHighlightController);
  const element = fixture.nativeElement as HTMLElement;
  const frame = TestBed.inject(MemberFrame);
  await fixture.whenStable();
  return {
    router,
    frame,
    picture: () => element.querySelector('img')?.getAttribute('src'),
    async turn(label: string) {
      element.querySelector<HTMLElement>(`[aria-label="${label} page"]`)!.click();
      await fixture.whenStable();
    },
    async choose(selected: 0 | 1) {
      // The viewer's handler takes no argument: it reads the option from the frame, so that is set
      // first.
      frame.fill({ headerContent: { selected } });
      frame.headerContent().click!();
      await fixture.whenStable();
    },
  };
}

it('remembers the version of each page, and stays when they cannot be saved', async () => {
  const save = vi.fn().mockRejectedValueOnce(new Error('No'));
  const { router, frame, picture, turn, choose } = await openViewer(save);
  expect([picture(), frame.headerContent().selected]).toEqual(['/two-alt.png', 1]);
  await turn('Next');
  expect([picture(), frame.headerContent().selected]).toEqual(['/one.png', 0]);
  await choose(1);
  expect(picture()).toBe('/one-alt.png');
  // With two pages, going back from the first leads round to the second: (0 - 1 + 2) % 2 = 1.
  await turn('Previous');
  await choose(0);

  void frame.menuOption().click!();
  await shownDialog('could not be saved');
  await press('OK');
  expect(router.current.name).toBe('member.viewSelect');
  // Save is pressed again until the screen has been left; the mock rejects only its first call.
  await vi.waitFor(async () => {
    await frame.menuOption().click!();
    expect(router.current.name).toBe('member.home');
  });
  // Page one went from 0 to 1, and page two from 1 to 0.
  expect(save).toHaveBeenLastCalledWith([{ selected: 1 }, { selected: 0 }]);
});

it('saves nothing on "Cancel"', async () => {
  const save = vi.fn();
  const { router, frame, choose } = await openViewer(save);
  await choose(0);
  await frame.navigationDisplay().click!();
  expect([router.current.name, save.mock.calls]).toEqual(['member.home', []]);
});
