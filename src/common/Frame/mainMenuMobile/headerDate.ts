import { Dialog, type DialogRef } from '@angular/cdk/dialog';
import { createGlobalPositionStrategy } from '@angular/cdk/overlay';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  type TemplateRef,
} from '@angular/core';
import { DateAdapter, provideNativeDateAdapter } from '@angular/material/core';
import { DateRange, MatCalendar } from '@angular/material/datepicker';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { formatDate } from '@/common/Time/dateLibrary';
import { asShown } from '@/common/Time/wallClock';
import { AppEvents } from '@/common/Utils/appEvents';
import { UserDateAdapter } from '@/common/Widgets/dateField/userDateAdapter';
import { Icon } from '@/common/Widgets/icon/icon';
import { MemberFrame } from '../memberFrame';

const calendarTop = '95px';

/**
 * The day on show, and a calendar to choose another. The screen hears of the choice by the event "selectedDate"
 * and writes the new date back.
 */
@Component({
  selector: 'sv-header-date',
  templateUrl: './headerDate.html',
  styleUrl: './headerDate.scss',
  imports: [Icon, MatCalendar],
  viewProviders: [provideNativeDateAdapter(), { provide: DateAdapter, useClass: UserDateAdapter }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HeaderDate {
  private readonly frame = inject(MemberFrame);
  private readonly online = inject(OnlineGuard);
  private readonly events = inject(AppEvents);
  private readonly dialog = inject(Dialog);
  private readonly injector = inject(Injector);
  private calendar?: DialogRef;

  protected readonly date = computed(() => this.frame.headerContent().date ?? asShown(new Date()));
  /** As a range, since the calendar otherwise keeps a tap on the marked day to itself. */
  protected readonly marked = computed(() => new DateRange(this.date(), this.date()));
  protected readonly dateDisplay = computed(() =>
    formatDate(this.date(), this.frame.headerContent().dateFormat),
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => this.calendar?.close());
  }

  protected openCalendar(pane: TemplateRef<unknown>): void {
    this.calendar = this.dialog.open(pane, {
      ariaLabel: 'Choose a date',
      autoFocus: '.mat-calendar-body-active',
      backdropClass: 'cdk-overlay-transparent-backdrop',
      positionStrategy: createGlobalPositionStrategy(this.injector).centerHorizontally().top(calendarTop),
    });
  }

  protected setSelectedDate(day: Date | null): void {
    this.calendar?.close();
    if (!day || !this.online.onlineOrNotice()) return;
    // The time of day stays: midnight would still belong to the work day before.
    const date = asShown(new Date(this.date()));
    date.setFullYear(day.getFullYear(), day.getMonth(), day.getDate());
    this.events.emit('selectedDate', date);
  }
}
