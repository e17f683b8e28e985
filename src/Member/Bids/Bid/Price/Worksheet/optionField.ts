import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { Field } from '@/common/Widgets/field/field';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { Option } from './lineInputs';

/** A drop-down of a few options that gives their keys: `<sv-option-field label="Condition" [options]="conditions" …` */
@Component({
  selector: 'sv-option-field',
  template: `
    <sv-field [label]="label()">
      <sv-filter-select
        hideSearch
        displayKey="value"
        [label]="label()"
        [items]="options()"
        [value]="chosen()"
        (valueChange)="choose.emit($event.key)"
      />
    </sv-field>
  `,
  styles: ':host { display: block; }',
  imports: [Field, FilterSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionField {
  readonly label = input.required<string>();
  readonly options = input.required<readonly Option[]>();
  /** As stored. One that matches no option shows no choice. */
  readonly key = input<unknown>();
  readonly choose = output<string>();

  protected readonly chosen = computed(() => this.options().find(({ key }) => key === String(this.key())));
}
