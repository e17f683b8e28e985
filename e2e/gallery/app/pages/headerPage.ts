/*
 * Switches the app's header between its modes. Each button names an entry of `modes`; `show`
 * resets the shared `MemberFrame`, fills it with that entry and announces on `AppEvents` whether
 * it is the preview. What happens in the header comes back by two routes, the `click` callback and
 * the `selectedDate` event, and both write to `said`.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { MainMenuMobile } from '@/common/Frame/mainMenuMobile/mainMenuMobile';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { asShown, type WallClockDate } from '@/common/Time/wallClock';
import { AppEvents } from '@/common/Utils/appEvents';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { FeedbackService } from '@/domain/Feedback/feedbackService';
import type { StateName } from '@/wiring/stateName';

/**
 * Taken from the parameter of `fill`, so the compiler checks the modes below against what the
 * frame accepts.
 */
type Header = Parameters<MemberFrame['fill']>[0];

const back = { displayBack: true };
const cancel = { ...back, overwriteArrow: true, innerText: 'Cancel' };
/**
 * Uses each title as the state name as well. The cast is needed because the titles are plain
 * strings, so the compiler does not check that such states exist.
 */
const tabsOf = (...titles: string[]) =>
  titles.map((title) => ({ title, state: title as StateName, hasAccess: true }));

/** The header in each of its modes, and two tab bars: one follows the frame, one has settings of its own. */
@Component({
  template: `
    <sv-main-menu-mobile />
    <sv-tab-bar [tabs]="steps" arrows />
    <sv-tab-bar [tabs]="manyTabs" [settings]="{ hideTabs: false }" />
    <div class="svPage">
      <output>{{ said() }}</output>
      <div class="svRows">
        @for (name of names; track name) {
          <button class="svRow" (click)="show(name)">{{ name }}</button>
        }
        <button class="svRow" (click)="feedback.checkForReview()">review prompt</button>
      </div>
    </div>
  `,
  imports: [MainMenuMobile, TabBar],
})
export class HeaderPage {
  private readonly frame = inject(MemberFrame);
  private readonly events = inject(AppEvents);
  protected readonly feedback = inject(FeedbackService);

  protected readonly said = signal('');
  /**
   * Both tab lists contain "Price", the state that `show` hands to the frame.
   */
  protected readonly steps = tabsOf('Info', 'Areas', 'Price', 'Proposal');
  protected readonly manyTabs = tabsOf('Bids', 'Tickets', 'Inspections', 'Checklists', 'Price', 'History');

  /**
   * Must stay above `modes`, which reads `this.click` while it is being built. Called without an
   * argument, it reports "tapped with undefined".
   */
  private readonly click = (argument?: unknown) => this.said.set(`tapped with ${String(argument)}`);
  /**
   * The keys serve as button texts and as arguments of `show`. Each mode names just the parts of
   * the header it is about. In "date picker", month 8 is September, so it starts on 15 September
   * 2024.
   */
  private readonly modes: Record<string, Header> = {
    'long title': {
      navigationDisplay: cancel,
      headerContent: { template: 'Willamette Valley Medical Center, East Wing and Annex' },
      menuOption: { innerText: 'Save', click: this.click },
    },
    'two options': {
      navigationDisplay: back,
      headerContent: { template: 'Lobby', click: this.click },
      secondaryMenuOption: { innerText: 'Edit', click: this.click },
      menuOption: { innerText: '+', click: this.click },
    },
    input: {
      navigationDisplay: cancel,
      headerContent: { type: 'input' },
      menuOption: { innerText: 'Done', click: this.click },
    },
    options: { navigationDisplay: back, headerContent: { type: 'options', click: this.click } },
    'add or list': { navigationDisplay: back, headerContent: { showAreaFormPicker: true } },
    'user selector': {
      navigationDisplay: { displayNav: true },
      headerContent: { showCrossUserDropdown: true },
      menuOption: { innerText: 'Construction', class: 'sidePageTitle' },
    },
    'date picker': {
      navigationDisplay: { displayNav: true },
      headerContent: {
        showDatepicker: true,
        date: asShown(new Date(2024, 8, 15, 9, 30)),
        dateFormat: 'MMMM',
      },
      menuOption: { innerText: 'Today', click: this.click },
    },
    'save menu': {
      navigationDisplay: cancel,
      headerContent: { template: 'Restrooms' },
      menuOption: { showSaveMenu: true, click: this.click },
    },
    'hidden tabs': { navigationDisplay: back, tabSettings: { hideTabs: true } },
    preview: { navigationDisplay: back, menuOption: { innerText: 'Email', click: this.click } },
  };
  protected readonly names = Object.keys(this.modes);

  /**
   * Fills the header before the first tap; the name has to match a key of `modes`.
   */
  constructor() {
    this.show('long title');
    this.events.on('selectedDate', (date) => this.takeDate(date), inject(DestroyRef));
  }

  /**
   * The reset comes first because a mode may leave parts out: "hidden tabs" has neither header
   * content nor a menu option, and nothing from the mode before should remain in their place.
   */
  protected show(name: string): void {
    this.frame.reset({ state: 'Price' as StateName, fromButton: false });
    this.frame.fill(this.modes[name]);
    // Sent for every mode, so that going from "preview" to another one is announced as well.
    this.events.emit('preview', name === 'preview' ? 'To Preview' : 'To Other');
  }

  /**
   * Passes the chosen date back to the frame, with no reset, so the rest of the current mode is
   * not cleared first.
   */
  private takeDate(date: WallClockDate): void {
    this.said.set(`${date.toDateString()} ${date.getHours()}:${date.getMinutes()}`);
    this.frame.fill({ headerContent: { date } });
  }
}
