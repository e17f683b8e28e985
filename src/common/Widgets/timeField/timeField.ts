import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  type ElementRef,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { readTime, timeText, type ClockTime } from '@/common/Time/wallClock';
import { Field } from '../field/field';
import { Icon } from '../icon/icon';

/**
 * A time of day: `<sv-time-field label="Start" [(time)]="start" />`
 * It is the browser's own time input, which is masked and opens the phone's clock picker. Material's picker is a
 * list of fixed steps, and needs the keyboard for any other minute.
 */
@Component({
  selector: 'sv-time-field',
  templateUrl: './timeField.html',
  styleUrl: './timeField.scss',
  imports: [Field, Icon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimeField {
  readonly label = input.required<string>();
  /** Null while the field is empty or only partly filled in. */
  readonly time = model.required<ClockTime | null>();
  readonly disabled = input(false);

  private readonly isPartial = signal(false);
  /** Only a part of a time was typed. */
  readonly isInvalid = this.isPartial.asReadonly();

  protected readonly hasFocus = signal(false);
  protected readonly error = computed(() =>
    this.isInvalid() && !this.hasFocus() ? 'Enter a valid time' : '',
  );
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  constructor() {
    effect(() => {
      const [time, field] = [this.time(), this.field().nativeElement];
      const text = time ? timeText(time).slice(0, 'HH:mm'.length) : '';
      // A partial time reads as empty, so it stays to be completed, unless the field is disabled meanwhile.
      if (!this.disabled() && field.value === text) return;
      field.value = text;
      this.isPartial.set(false);
    });
  }

  protected take({ value }: HTMLInputElement): void {
    const clock = value ? readTime(value) : null;
    this.time.set(clock && { hour: clock.hour, minute: clock.minute });
    this.checkPartial();
  }

  /** Browsers raise no input event between an empty and a partial time. */
  protected checkPartial(): void {
    this.isPartial.set(this.field().nativeElement.validity.badInput);
  }

  protected openClock(field: HTMLInputElement): void {
    // iOS opens its picker on focus, and older versions have no `showPicker`.
    field.focus();
    field.showPicker?.();
  }
}
