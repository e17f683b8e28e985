/*
 * Lets the user choose how many units are cleaned in a month. The choice lives in
 * `MovingWorksheet`, not here: the select shows what `unitsKey` holds and passes a new key to
 * `setUnitsPerMonth`, which also marks the row as changed in `PriceTab`.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { PriceTab } from '../priceTab';
import { MovingWorksheet, unitsPerMonth } from './movingWorksheet';

/** How many units the customer is expected to have cleaned in a month: more of them cost less each. */
@Component({
  selector: 'sv-units-row',
  template: `
    <span class="label">Units/mo</span>
    <sv-help-button about="Units/mo" [message]="help" />
    <sv-filter-select
      label="Units/mo"
      hideSearch
      displayKey="value"
      [class.changed]="tab.changedFields().has('units')"
      [items]="options"
      [value]="chosen()"
      (valueChange)="sheet.setUnitsPerMonth($event.key)"
    />
  `,
  styleUrl: '../Worksheet/wageRow.scss',
  imports: [FilterSelect, HelpButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnitsRow {
  protected readonly sheet = inject(MovingWorksheet);
  protected readonly tab = inject(PriceTab);
  protected readonly options = unitsPerMonth;
  protected readonly help =
    'Estimated # of apts., condos,<br/>dorms or homes expected to<br/>be cleaned per month';
  /**
   * Turns the key back into the option object that the select works with. A key that matches no
   * option leaves it undefined, so nothing is shown as chosen.
   */
  protected readonly chosen = computed(() => unitsPerMonth.find(({ key }) => key === this.sheet.unitsKey()));
}
