/*
 * Binds date and time fields to signals and prints what they hold into two outputs, so that a
 * pick, a typed value or a refusal can be read as text. The first date field and the end time also
 * report their own state through template references, since a wrong entry does not show in the
 * bound value alone.
 */
import { Component, signal } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { asShown, type ClockTime, type WallClockDate } from '@/common/Time/wallClock';
import { DateField } from '@/common/Widgets/dateField/dateField';
import { TimeField } from '@/common/Widgets/timeField/timeField';

/**
 * Months count from 0 in `Date`, so `may(11)` is 11 May 2024.
 */
const may = (day: number) => asShown(new Date(2024, 4, day));

/** The date field in its forms, and the time field. */
@Component({
  template: `
    <div class="svPage svForm">
      <sv-date-field #dateField label="Schedule" offersUnschedule [min]="min" [max]="max" [(date)]="date" />
      <output id="date">{{ date()?.toDateString() ?? 'no date' }} {{ dateField.problem() }}</output>

      <mat-checkbox (change)="setAnyTime($event.checked)">Any time</mat-checkbox>
      <div class="pair">
        <sv-time-field label="Start" [disabled]="anyTime()" [(time)]="start" />
        <sv-time-field #endField label="End" [disabled]="anyTime()" [(time)]="end" />
      </div>
      <output id="time">{{ show(start()) }} to {{ endField.isInvalid() ? 'invalid' : show(end()) }}</output>

      <sv-date-field label="Reminder" pickOnly [min]="min" [(date)]="reminder" />
    </div>
  `,
  styles: `
    .pair {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--sv-space-2);
    }
  `,
  imports: [DateField, MatCheckbox, TimeField],
})
export class SchedulePage {
  protected readonly min = may(11);
  protected readonly max = may(19);
  protected readonly date = signal<WallClockDate | null>(may(15));
  protected readonly reminder = signal<WallClockDate | null>(may(14));
  protected readonly anyTime = signal(false);
  protected readonly start = signal<ClockTime | null>({ hour: 0, minute: 5 });
  protected readonly end = signal<ClockTime | null>(null);

  protected setAnyTime(anyTime: boolean): void {
    // Ticking and unticking both empty the two times, so times entered before the tick do not come
    // back.
    this.anyTime.set(anyTime);
    this.start.set(null);
    this.end.set(null);
  }

  protected show(time: ClockTime | null): string {
    // Tests the object and not its hour, so midnight counts as a time: hour 0 and minute 5 give
    // `0h5`, without padding.
    return time ? `${time.hour}h${time.minute}` : 'none';
  }
}
