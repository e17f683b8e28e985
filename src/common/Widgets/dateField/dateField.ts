import { ChangeDetectionStrategy, Component, computed, inject, input, model, signal } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { DateAdapter, MAT_DATE_FORMATS, MAT_NATIVE_DATE_FORMATS } from '@angular/material/core';
import { MatDatepicker, MatDatepickerInput } from '@angular/material/datepicker';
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
  readonly date = model.required<Date | null>();
  /** The user's own pattern. What is typed must match it exactly. */
  readonly dateFormat = input('MM/DD/YYYY');
  readonly min = input<Date | null>(null);
  readonly max = input<Date | null>(null);
  readonly disabled = input(false);

  /** Something was typed that is no date; `date` is null meanwhile. */
  readonly isInvalid = signal(false);

  protected readonly isMobile = inject(BrowserService).isMobile();
  protected readonly error = computed(() => (this.isInvalid() ? `Enter a date as ${this.dateFormat()}` : ''));

  protected change(date: Date | null, typed: string): void {
    this.isInvalid.set(!date && !!typed);
    this.date.set(date);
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
