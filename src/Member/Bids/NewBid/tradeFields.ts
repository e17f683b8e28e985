/*
 * Holds no state of its own: the choices belong to the parent and come in through a two-way
 * `model`. Edits are merged into a new `TradeChoices` object by `change`, and `changeWork` goes
 * through it as well, so the parent is told of each of them.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import { Field } from '@/common/Widgets/field/field';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { maidDropdownsConst } from '@/wiring/maidDropdownsConst';
import type { NewBidColumns } from '@/wiring/tradeColumns/newBidColumns';
import type { TradeChoices } from './tradeChoices';
import type { WorkList } from './workList';
import { WorkRows } from './workRows';

/** The rows that a trade adds to the forms that create and import a bid. */
@Component({
  selector: 'sv-trade-fields',
  templateUrl: './tradeFields.html',
  styles: `
    @use 'width';
    :host {
      display: contents;
    }
    .pair {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--sv-space-3);
    }
    @include width.narrow {
      .pair {
        grid-template-columns: minmax(0, 1fr);
      }
    }
  `,
  imports: [Field, FilterSelect, WorkRows],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TradeFields {
  readonly columns = input.required<NewBidColumns>();
  readonly choices = model.required<TradeChoices>();
  readonly showsHelp = input(false, { transform: booleanAttribute });

  protected readonly home = maidDropdownsConst;

  protected change(change: Partial<TradeChoices>): void {
    // A new object is needed, since a signal set to the same one notifies nobody.
    this.choices.update((choices) => ({ ...choices, ...change }));
  }

  /**
   * The changed list is recognised by its `columns` object, which `changeRow` carries over as it
   * is. A copy of the columns would match no list, and the edit would be lost.
   */
  protected changeWork(changed: WorkList): void {
    this.change({
      work: this.choices().work.map((list) => (list.columns === changed.columns ? changed : list)),
    });
  }
}
