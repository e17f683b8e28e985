import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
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
import { UserDateAdapter } from './userDateAdapter';

/** A date to type or to pick: `<sv-date-field label="Schedule" dateFormat="DD/MM/YYYY" [(date)]="scheduled" />` */
@Component({
  selector: 'sv-date-field',
  templateUrl: './dateField.html',
  imports: [Field, Icon, MatDatepicker, MatDatepickerInput, MatIconButton],
  viewProviders: [
    { provide: DateAdapter, useClass: UserDateAdapter },
    { provide: MAT_DATE_FORMATS, useFactory: () => formatsOf(inject(DateField)) },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateField {
  readonly label = input.required<string>();
  readonly date = model.required<WallClockDate | null>();
  /** The user's own pattern. What is typed must match it exactly. */
  readonly dateFormat = input('MM/DD/YYYY');
  readonly min = input<WallClockDate | null>(null);
  readonly max = input<WallClockDate | null>(null);
  readonly disabled = input(false);

  /** Something was typed that is no date, or none within the limits; `date` is null meanwhile. */
  readonly isInvalid = computed(() => !!this.error());

  protected readonly isMobile = inject(BrowserService).isMobile();
  protected readonly error = signal('');
  private readonly field = viewChild.required<MatDatepickerInput<WallClockDate>>(MatDatepickerInput);

  constructor() {
    effect(() => {
      const date = this.date();
      // What was typed wrong stays in the field, to be mended.
      if (!date && untracked(this.error)) return;
      this.field().value = date;
      this.error.set('');
    });
  }

  protected change(date: WallClockDate | null, typed: string): void {
    this.error.set(typed ? this.problemWith(date) : '');
    this.date.set(this.error() ? null : date);
  }

  private problemWith(date: WallClockDate | null): string {
    if (!date) return `Enter a date as ${this.dateFormat()}`;
    const [min, max] = [this.min(), this.max()];
    const day = (each: WallClockDate) => formatDate(each, 'YYYY-MM-DD');
    if (min && day(date) < day(min)) return `Enter a date from ${formatDate(min, this.dateFormat())} on`;
    if (max && day(date) > day(max)) return `Enter a date up to ${formatDate(max, this.dateFormat())}`;
    return '';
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
