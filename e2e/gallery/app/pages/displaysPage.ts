/*
 * Shows widgets that mostly display a value, several of them with fixed inputs. The date makes a
 * round trip: a `selectedDate` event sets the signal, and the signal feeds both the week display
 * and the text below it. The status menu works in the same way through its own click handler.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { asShown } from '@/common/Time/wallClock';
import { AppEvents } from '@/common/Utils/appEvents';
import { ListMenu } from '@/common/Widgets/listMenu/listMenu';
import type { ListMenuOption } from '@/common/Widgets/listMenu/listMenuOption';
import { LoadingBars } from '@/common/Widgets/loading/loadingBars';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { TimerDisplay } from '@/common/Widgets/timerDisplay/timerDisplay';
import { WeekDisplay } from '@/common/Widgets/weekDisplay/weekDisplay';

@Component({
  template: `
    <sv-week-display [selectedDate]="date()" />
    <div class="svPage svForm">
      <output>{{ date().toDateString() }}</output>
      <sv-list-menu
        label="Status"
        [listName]="status()"
        [options]="statuses"
        (optionClick)="status.set($event.label!)"
      />
      <sv-timer-display [start]="true" [startTime]="7500000" />
      <sv-loading-circle loading />
      <sv-loading-bars loading loadingText="Saving" />
      <sv-page-state state="empty" emptyText="No customers yet" />
      <sv-page-state state="failed" />
    </div>
  `,
  imports: [ListMenu, LoadingBars, LoadingCircle, PageState, TimerDisplay, WeekDisplay],
})
export class DisplaysPage {
  /**
   * Month 4 is May, so the page starts on 15 May 2024.
   */
  protected readonly date = signal(asShown(new Date(2024, 4, 15, 9, 30)));
  protected readonly status = signal('All');
  /**
   * The click handler stores `$event.label!` as the status, so each option needs a label. "Open"
   * is marked as a group, and the two options after it carry `groupBy`.
   */
  protected readonly statuses: ListMenuOption[] = [
    { label: 'All' },
    { label: 'Open', group: true },
    { label: 'Overdue', groupBy: true },
    { label: 'Today', groupBy: true },
    { label: 'Completed' },
  ];

  /**
   * `inject` works here because a constructor runs in an injection context. The `DestroyRef` ties
   * the listener to the life of this page.
   */
  constructor() {
    inject(AppEvents).on('selectedDate', (date) => this.date.set(date), inject(DestroyRef));
  }
}
