/*
 * Brings together the janitorial price view: figures come from a JanitorialStore provided here, so
 * that child components such as EnteredPrice share the same one, and the tab tells which view is
 * open. The component itself only derives the stars beside the figures and passes a wage from the
 * average wage dialog back to the store.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { Icon } from '@/common/Widgets/icon/icon';
import { LoadingBars } from '@/common/Widgets/loading/loadingBars';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { AverageWageDialog } from '../../modals/averageWageModal/averageWageDialog';
import { PriceTab } from '../priceTab';
import { EnteredPrice } from './enteredPrice';
import { formatCurrency } from './formatCurrency';
import { JanitorialStore } from './janitorialStore';
import { MinProfitWarning } from './minProfitWarning';
import { fixed, numberOf } from './numbers';
import { PriceLine } from './priceLine';

/** The price generator of janitorial bids: a worksheet to edit, and the recommendation to compare it with. */
@Component({
  selector: 'sv-janitorial-price',
  templateUrl: './janitorial.html',
  styleUrl: './janitorial.scss',
  imports: [
    EnteredPrice,
    HelpButton,
    Icon,
    LoadingBars,
    MatButton,
    MatIconButton,
    MinProfitWarning,
    PageState,
    PriceLine,
  ],
  providers: [JanitorialStore],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class JanitorialPriceController {
  protected readonly store = inject(JanitorialStore);
  protected readonly tab = inject(PriceTab);
  private readonly averageWage = inject(AverageWageDialog);

  /**
   * In the decision view the figures are there for reference, and marks leaves out the stars.
   */
  protected readonly isReference = computed(() => this.tab.view() === 'decision');
  /**
   * A template reaches only members of its class, hence the function as a field.
   */
  protected readonly formatCurrency = formatCurrency;
  /** A star beside each figure that the bid has of its own, in place of a suggested one. */
  protected readonly marks = computed(() => {
    // Taken from the stored row, not from the worksheet that openAverageWage reads. Hours count as
    // the bid's own when they aren't zero, the other two by a "Y".
    const bid = this.store.storedRow();
    const mark = (isOwn: boolean) => (isOwn && !this.isReference() ? '*' : '');
    return {
      hours: mark(numberOf(bid['userhours']) !== 0),
      overhead: mark(bid['overheadchange'] === 'Y'),
      profit: mark(bid['profitchange'] === 'Y'),
    };
  });

  /**
   * The dialog starts from the sheet's present figures, hours with one decimal and wages with two.
   * Closing it without a result leaves the wage alone.
   */
  protected async openAverageWage(): Promise<void> {
    const { hours, wages } = this.store.worksheet();
    const result = await this.averageWage.open({
      currencySymbol: this.store.currencySymbol(),
      sheetHours: fixed(numberOf(hours), 1),
      sheetWages: fixed(numberOf(wages), 2),
    });
    if (result) this.store.setWage(result);
  }
}
