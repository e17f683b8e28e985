import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  model,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { DateAdapter, MAT_DATE_FORMATS, MAT_NATIVE_DATE_FORMATS } from '@angular/material/core';
import { MatDatepicker, MatDatepickerInput } from '@angular/material/datepicker';
import { formatDate } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import { BrowserService } from '@/common/Utils/browserService';
import { Field } from '../field/field';
import { Icon } from '../icon/icon';
import { CalendarHeader, CalendarOwner } from './calendarHeader';
import { readDate } from './readDate';
import { UserDateAdapter } from './userDateAdapter';

/** A date to type or to pick: `<sv-date-field label="Schedule" dateFormat="DD/MM/YYYY" [(date)]="scheduled" />` */
@Component({
  selector: 'sv-date-field',
  templateUrl: './dateField.html',
  styleUrl: './dateField.scss',
  imports: [Field, Icon, MatDatepicker, MatDatepickerInput, MatIconButton],
  viewProviders: [
    { provide: DateAdapter, useClass: UserDateAdapter },
    { provide: MAT_DATE_FORMATS, useFactory: () => formatsOf(inject(DateField)) },
    { provide: CalendarOwner, useFactory: () => inject(DateField) },
  ],
  host: { '[class.hasWeekday]': "dateFormat().includes('dddd')" },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateField implements CalendarOwner {
  readonly label = input.required<string>();
  /** Null while the field is empty or its text is unreadable. Ask `problem` before saving it. */
  readonly date = model.required<WallClockDate | null>();
  /** The user's own pattern. What is typed must match it exactly. */
  readonly dateFormat = input('MM/DD/YYYY');
  readonly min = input<WallClockDate | null>(null);
  readonly max = input<WallClockDate | null>(null);
  readonly disabled = input(false);
  /** The text is read-only, and a tap on it opens the calendar. */
  readonly pickOnly = input(false, { transform: booleanAttribute });
  /** The calendar has the link "Unschedule", which clears the date. */
  readonly offersUnschedule = input(false, { transform: booleanAttribute });

  /** What the screen has found wrong with the date. */
  readonly remark = input('');

  /** Why the date can't be saved; null for a valid date and for an empty field. */
  readonly problem = computed((): 'unreadable' | 'outsideLimits' | null => {
    if (this.isUnreadable()) return 'unreadable';
    return this.limitError() ? 'outsideLimits' : null;
  });

  protected readonly isMobile = inject(BrowserService).isMobile();
  protected readonly header = CalendarHeader;
  protected readonly isTyping = signal(false);
  protected readonly error = computed(() => {
    if (this.remark()) return this.remark();
    // A date that can only be picked was within the limits when it was.
    if (this.isTyping() || this.pickOnly()) return '';
    return this.isUnreadable() ? `Enter a valid date as ${this.dateFormat()}` : this.limitError();
  });

  private readonly isUnreadable = signal(false);
  private readonly limitError = computed(() => {
    const [date, min, max] = [this.date(), this.min(), this.max()];
    if (!date) return '';
    const day = (each: WallClockDate) => formatDate(each, 'YYYY-MM-DD');
    if (min && day(date) < day(min)) return `Enter a date from ${formatDate(min, this.dateFormat())} on`;
    if (max && day(date) > day(max)) return `Enter a date up to ${formatDate(max, this.dateFormat())}`;
    return '';
  });
  private readonly field = viewChild.required<MatDatepickerInput<WallClockDate>>(MatDatepickerInput);
  private readonly picker = viewChild.required(MatDatepicker);
  private readonly opener = viewChild.required<unknown, ElementRef<HTMLElement>>('opener', {
    read: ElementRef,
  });

  constructor() {
    // The calendar has the whole screen drawn again for each new date, and a template that makes its date anew, as
    // `[date]="dayOf(record)"` does, would never come to an end.
    const moment = computed(() => this.date()?.getTime());
    effect(() => {
      moment();
      const date = untracked(this.date);
      // Unreadable text stays in the field, to be corrected.
      if (!date && untracked(this.isUnreadable)) return;
      this.field().value = date;
      this.isUnreadable.set(false);
    });
  }

  unschedule(): void {
    this.field().value = null;
    this.take(null, '');
    this.picker().close();
  }

  /** Read at every key: on iOS a tap on "Save" needn't take the focus from the field. */
  protected type(text: string): void {
    this.take(readDate(text.trim(), this.dateFormat()), text);
    this.isTyping.set(true);
  }

  protected take(date: WallClockDate | null, text: string): void {
    this.isTyping.set(false);
    this.isUnreadable.set(!date && !!text.trim());
    this.date.set(date);
  }

  /** Through the button, which `svDisableContents` disables in a locked form. */
  protected openFromText(): void {
    if (this.pickOnly()) this.opener().nativeElement.click();
  }
}

function formatsOf(field: DateField) {
  const { parse, display } = MAT_NATIVE_DATE_FORMATS;
  const pattern = { get: () => field.dateFormat(), enumerable: true };
  return {
    parse: Object.defineProperty({ ...parse }, 'dateInput', pattern),
    display: Object.defineProperty({ ...display }, 'dateInput', pattern),
  };
}
