import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  signal,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { CheckChanges } from '@/common/Widgets/checkChanges/checkChanges';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { BidPages } from '@/domain/Bids/Opening/bidPages';
import { BidShell } from '../../bidShell';
import { PriceTab } from '../priceTab';
import { JanitorialStore } from './janitorialStore';
import { MinProfitWarning } from './minProfitWarning';

const optionsPage = '/modules/janitorial/proposalReports/?task=proposalOptions&fromPrice=Y';

/** The price that the proposal will name, with the profit and the hourly rate that follow from it. */
@Component({
  selector: 'sv-entered-price',
  templateUrl: './enteredPrice.html',
  styleUrl: './enteredPrice.scss',
  imports: [CheckChanges, DecimalInput, FormsModule, LoadingCircle, MatButton, MinProfitWarning],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EnteredPrice {
  protected readonly store = inject(JanitorialStore);
  private readonly tab = inject(PriceTab);
  private readonly shell = inject(BidShell);
  private readonly pages = inject(BidPages);

  protected readonly isMarked = computed(
    () => this.tab.changedFields().has('finalPrice') || this.tab.navigateFromModal(),
  );
  protected readonly leaving = signal(false);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The mark would lie below the fold.
    if (this.tab.navigateFromModal()) afterNextRender(() => element.scrollIntoView({ block: 'center' }));
  }

  /** To the web site's page where the proposal's wording can be made to name a price. */
  protected async options(): Promise<void> {
    const { trade, bid } = this.shell;
    this.leaving.set(true);
    this.leaving.set(await this.pages.open({ trade, id: bid().id }, optionsPage));
  }
}
