/*
 * Checks that a room typed into the areas form isn't dropped without a question, whether the user
 * clears the form or an alert interrupts. `openForm` shows the form for a bid with one area and
 * returns helpers that tap buttons and type as a user would. The tests then ask
 * `CheckChangesService` and answer its dialog.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { MainMenuMobile } from '@/common/Frame/mainMenuMobile/mainMenuMobile';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { press, shownDialog } from '@/testing/dialogs';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { AreasFormController } from './areasForm';

@Component({
  template: '<sv-main-menu-mobile /><sv-areas-form />',
  imports: [AreasFormController, MainMenuMobile],
})
class Page {}

/** The form of a bid with one area. */
async function openForm() {
  const bid = () => ({ id: '501', notes: '' });
  const areas = {
    getAreas: async () => [{ u_a2b__id: '1' }],
    getBidFootage: async () => ({ total: 0 }),
    getAreaFootage: async () => ({ total: 0 }),
  };
  TestBed.configureTestingModule({
    providers: [
      MemberFrame,
      { provide: BidAreas, useValue: areas },
      { provide: BidShell, useValue: { trade: moduleLookupConst.janitorial, bid } },
    ],
  });
  await startApp();
  const page = TestBed.createComponent(Page);
  const changes = TestBed.inject(CheckChangesService);
  const button = (name: string) =>
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name)!;
  const tap = async (name: string) => {
    // Repeated until the button is there, since the click throws while none has this name.
    await vi.waitFor(() => button(name).click());
    await page.whenStable();
  };
  const type = async (text: string) => {
    const description = document.querySelector('input')!;
    description.value = text;
    // Setting `value` from code fires no event, so the form would not learn of the text without
    // this one.
    description.dispatchEvent(new InputEvent('input', { bubbles: true }));
    await page.whenStable();
  };
  return { changes, tap, type };
}

it('asks about each room that is typed, also after "Don\'t Save"', async () => {
  const { changes, tap, type } = await openForm();
  // The notes are opened and left before a room is typed, so the form must still be watched after
  // they have closed.
  await tap('Notes');
  await tap('Cancel');
  for (const room of ['North hall', 'South hall']) {
    await type(room);
    const cleared = vi.fn(() => tap('Clear'));
    changes.guard(cleared);
    expect(cleared).not.toHaveBeenCalled();
    await shownDialog('Changes NOT Saved');
    await press("Don't Save");
    // The second round has to start from an empty field, so that its question is about the new
    // room and not the first one.
    await vi.waitFor(() => expect(document.querySelector('input')!.value).toBe(''));
  }
});

it('asks before an alert drops a room whose user has opened the notes meanwhile', async () => {
  const { changes, tap, type } = await openForm();
  await tap('Notes');
  // Nothing is typed yet, so the answer comes without a dialog.
  expect(await changes.mayInterrupt()).toBe(true);
  await tap('Cancel');
  await type('North hall');
  await tap('Notes');
  // The room is still unsaved behind the open notes, so the question has to come, and going back
  // must stop the alert.
  const answer = changes.mayInterrupt();
  await shownDialog('Changes NOT Saved');
  await press('Go Back');
  expect(await answer).toBe(false);
});
