/*
 * Puts a list search below the mobile header, so that two buttons match as a way back, and sends
 * the device's back event twice. Which button each press clicks shows in the names left over and
 * in the calls of `leave`.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MainMenuMobile } from '@/common/Frame/mainMenuMobile/mainMenuMobile';
import { startFramed } from '@/common/Frame/testing/framedApp';
import { ListSearch } from '@/common/Widgets/listSearch/listSearch';
import { BackControl } from './backControl';

@Component({
  template: '<sv-main-menu-mobile /><sv-list-search keepsHeader />',
  imports: [ListSearch, MainMenuMobile],
})
class SearchedForm {}

it("ends the search of a list before it leaves by the header's button", async () => {
  const { fixture, frame, buttonNames } = await startFramed(SearchedForm, []);
  const leave = vi.fn();
  frame.fill({ navigationDisplay: { innerText: 'Cancel', click: leave } });
  TestBed.inject(BackControl).listen();
  // Focus starts the search, which adds its own Cancel button after the header's.
  (fixture.nativeElement as HTMLElement).querySelector('input')!.dispatchEvent(new Event('focus'));
  expect(buttonNames()).toEqual(['Cancel', 'Cancel']);

  // The last match in document order is clicked: first the search's button, then, once that is
  // gone, the header's.
  window.dispatchEvent(new Event('device:backButton'));
  expect(buttonNames()).toEqual(['Cancel']);
  expect(leave).not.toHaveBeenCalled();
  window.dispatchEvent(new Event('device:backButton'));
  expect(leave).toHaveBeenCalledTimes(1);
});
