/*
 * Shows the date, times and late alert of a schedule and decides whether they may be saved. The
 * values are a two-way model shared with the parent, and every edit here replaces them as a whole
 * through change(). The parent calls isValid() before it writes; that method combines what the
 * fields report about their own text with the rules on times and neighbours, and opens an error
 * dialog for a refusal that the fields don't show themselves.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  model,
  viewChild,
  viewChildren,
} from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatSlideToggle } from '@angular/material/slide-toggle';
import { ModalService } from '@/common/Dialogs/modalService';
import { formatDate } from '@/common/Time/dateLibrary';
import { DateField } from '@/common/Widgets/dateField/dateField';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { TimeField } from '@/common/Widgets/timeField/timeField';
import { anyTime, type EditedValues, type ScheduleLimits } from './editedSchedule';
import { boundsMessage, lateAlertMinutes, liesBetween, previousWorkday, timesProblem } from './scheduleRules';

/** The date, the time window and the late alert of a ticket or an inspection, in a form. */
@Component({
  selector: 'sv-schedule-fields',
  templateUrl: './scheduleFields.html',
  styleUrl: './scheduleFields.scss',
  imports: [DateField, FilterSelect, MatCheckbox, MatSlideToggle, TimeField],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleFields {
  readonly values = model.required<EditedValues>();
  readonly limits = input.required<ScheduleLimits>();
  readonly datePref = input.required<string>();
  readonly workdayPref = input.required<string | null | undefined>();

  private readonly modals = inject(ModalService);
  private readonly dateField = viewChild.required(DateField);
  private readonly timeFields = viewChildren(TimeField);

  protected readonly lateAlertMinutes = lateAlertMinutes;
  /**
   * Null unless the task starts before the work day does. With a work day from 05:00, a start at
   * 04:00 on 20 May gives 19 May.
   */
  protected readonly workday = computed(() => {
    const day = previousWorkday(this.values(), this.workdayPref());
    return day && formatDate(day, this.datePref());
  });

  /** The fields say so too, for a form that has them in view. */
  unreadable(): string | undefined {
    if (this.dateField().problem() === 'unreadable') return 'Enter a valid Schedule Date';
    const [start, end] = this.timeFields();
    if (start?.isInvalid()) return 'Enter a valid Start Time';
    return end?.isInvalid() ? 'Enter a valid End Time' : undefined;
  }

  /** Tells the user why not. */
  isValid(): boolean {
    // The order decides which message the user gets: a missing half of the time window comes
    // first, then unreadable text, then the bounds.
    const { neighbours } = this.limits();
    const [values, dateProblem] = [this.values(), this.dateField().problem()];
    const problem = timesProblem(values);
    if (problem) return this.refuse(problem);
    // No dialog here, as the field already shows the problem.
    if (this.unreadable()) return false;
    // Any other problem of the date field ends in the bounds message, even if the neighbours would
    // allow the date.
    if (!dateProblem && liesBetween(values, neighbours, this.workdayPref())) return true;
    return this.refuse(boundsMessage(neighbours, this.datePref()), 'errorModalDialog minMaxErrorModal');
  }

  protected change(values: Partial<EditedValues>): void {
    // A new object is needed, as a signal doesn't notify when it is given the same one.
    this.values.update((all) => ({ ...all, ...values }));
  }

  protected tickAnyTime(isAnyTime: boolean): void {
    // Ticking drops the times and the alert but keeps the date; unticking changes only the flag
    // and brings no times back.
    this.change(isAnyTime ? anyTime : { isAnyTime });
  }

  private refuse(message: string, windowClass?: string): false {
    this.modals.openErrorModal(message, windowClass);
    return false;
  }
}
