import { ChangeDetectionStrategy, Component, inject, ViewEncapsulation } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCalendarHeader } from '@angular/material/datepicker';

/** The date field, as its calendar sees it. */
export abstract class CalendarOwner {
  abstract offersUnschedule(): boolean;
  abstract unschedule(): void;
}

/** Material's calendar header, and the "Unschedule" link between it and the day names. */
@Component({
  selector: 'sv-calendar-header',
  template: `
    <mat-calendar-header />
    @if (owner.offersUnschedule()) {
      <button type="button" matButton (click)="owner.unschedule()">Unschedule</button>
    }
  `,
  styleUrl: './calendarHeader.scss',
  imports: [MatButton, MatCalendarHeader],
  // Its styles size the calendar around it, which lies in an overlay.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CalendarHeader {
  protected readonly owner = inject(CalendarOwner);
}
