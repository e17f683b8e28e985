/*
 * Shows the sheet's wage in a list and hands a new choice to `updateWage`. That stores the wage
 * and marks the field as changed, but calculates nothing itself: the prices follow with
 * `calculateAll`, from the Recalculate button or ahead of a save.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { amountOf, withDecimals } from '../figures';
import { PriceTab, wageHelp } from '../priceTab';
import { Worksheet } from './worksheet';

/** The wage per hour that the prices of a worksheet allow for. */
@Component({
  selector: 'sv-wage-row',
  template: `
    <span class="label">Wage</span>
    <sv-help-button about="Wage" [message]="wageHelp" />
    <div class="amount">
      <span class="unit">{{ sheet.currency().xml1 }}</span>
      <sv-filter-select
        label="Wage"
        hideSearch
        [class.changed]="tab.changedFields().has('wage')"
        [items]="tab.wages"
        [value]="wage()"
        (valueChange)="sheet.updateWage($event)"
      />
      <span class="unit">/hr</span>
    </div>
  `,
  styleUrl: './wageRow.scss',
  imports: [FilterSelect, HelpButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WageRow {
  protected readonly wageHelp = wageHelp;
  protected readonly sheet = inject(Worksheet);
  protected readonly tab = inject(PriceTab);
  /**
   * Always two decimals, so 18.5 is handed to the list as "18.50". A wage that can't be read as a
   * number becomes "0.00".
   */
  protected readonly wage = computed(() => withDecimals(amountOf(this.sheet.wage()) ?? 0, 2));
}
