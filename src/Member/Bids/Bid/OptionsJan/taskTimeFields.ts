/*
 * Edits a duration through two number inputs that share one two-way `time` model. An edit passes
 * through `change`, which replaces the whole value with a copy in which one part differs. Nothing
 * is carried over between the parts here: 90 minutes is not turned into 1 hour and 30.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import type { TaskTime } from './taskRules';

/** How long a task takes, in hours and minutes. */
@Component({
  selector: 'sv-task-time',
  template: `
    <fieldset>
      <legend>Time</legend>
      @for (part of parts; track part) {
        <label>
          <input
            class="svInput"
            svIntInput
            [hideZero]="hideZero()"
            [ngModel]="time()[part]"
            (ngModelChange)="change(part, $event)"
          />
          {{ part === 'hours' ? 'hrs' : minutesLabel() }}
        </label>
      }
    </fieldset>
  `,
  styles: `
    fieldset {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--sv-space-4);
      min-width: 0;
      margin: 0;
      padding: 0;
      border: 0;
    }
    legend {
      margin-bottom: var(--sv-space-1);
      padding: 0;
      font-size: var(--sv-text-small);
      font-weight: 600;
    }
    label {
      display: flex;
      gap: var(--sv-space-2);
      align-items: center;
      color: var(--sv-ink-soft);
    }
    input {
      color: var(--sv-ink);
      font-variant-numeric: tabular-nums;
      text-align: end;
    }
  `,
  imports: [FormsModule, IntInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TaskTimeFields {
  readonly time = model.required<TaskTime>();
  readonly minutesLabel = input.required<string>();
  readonly hideZero = input(false);

  /**
   * These are the keys of `TaskTime`. `as const` keeps them as literal types, without which
   * `time()[part]` and `change` would not compile.
   */
  protected readonly parts = ['hours', 'minutes'] as const;

  protected change(part: keyof TaskTime, value: TaskTime['hours']): void {
    // The copy is needed because a signal compares objects by identity: a change inside the old
    // one would notify nobody.
    this.time.update((time) => ({ ...time, [part]: value }));
  }
}
