/*
 * Offers choices as radio buttons in one fieldset. It keeps no choice of its own: a tap emits the
 * code, and the parent hands the new one back as `value`.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/**
 * Shared by all instances, so that each gets its own name, such as svChoices1 and svChoices2.
 * Under one name, groups in the same form would unmark each other.
 */
let groups = 0;

/** A few choices side by side, of which one is marked. */
@Component({
  selector: 'sv-choice-buttons',
  template: `
    <fieldset>
      <legend>{{ label() }}</legend>
      <div class="choices">
        @for (choice of choices(); track choice.code) {
          <label>
            <input
              type="radio"
              [name]="group"
              [checked]="choice.code === value()"
              (change)="valueChange.emit(choice.code)"
            />
            {{ choice.name }}
          </label>
        }
      </div>
    </fieldset>
  `,
  styleUrl: './choiceButtons.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoiceButtons<Code extends string> {
  readonly label = input.required<string>();
  readonly choices = input.required<readonly { code: Code; name: string }[]>();
  /**
   * Null or nothing leaves all of them unmarked.
   */
  readonly value = input<string | null>();
  readonly valueChange = output<Code>();

  protected readonly group = `svChoices${++groups}`;
}
