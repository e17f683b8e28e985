import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatCheckbox, type MatCheckboxChange } from '@angular/material/checkbox';

/**
 * A tick for a part of a proposal:
 * `<sv-choice-box [checked]="data().area" [locked]="!isMeasured()" (refused)="attemptBox()" …>Area Hours</sv-choice-box>`
 */
@Component({
  selector: 'sv-choice-box',
  template: `<mat-checkbox [checked]="!!checked()" (change)="tick($event)"><ng-content /></mat-checkbox>`,
  styles: ':host { display: block; }',
  imports: [MatCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoiceBox {
  readonly checked = input.required<boolean | undefined>();
  readonly checkedChange = output<boolean>();
  /** The box can't be ticked yet. It stays enabled, so that a tap can say why. */
  readonly locked = input(false, { transform: booleanAttribute });
  readonly refused = output();

  protected tick({ checked, source }: MatCheckboxChange): void {
    if (!checked || !this.locked()) return this.checkedChange.emit(checked);
    source.checked = false;
    this.refused.emit();
  }
}
