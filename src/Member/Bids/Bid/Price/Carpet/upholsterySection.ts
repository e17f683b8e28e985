/*
 * Shows the upholstery of a carpet bid with its quantities, extras and total. It keeps no state:
 * the rows and prices come from the CarpetWorksheet that the lines use too, so the total follows
 * each calculation by itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { sameText } from '@/common/Utils/sameText';
import { FoldingSection } from '@/common/Widgets/foldingSection/foldingSection';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { PriceTab } from '../priceTab';
import { PriceRange } from '../Worksheet/priceRange';
import { Recalculate } from '../Worksheet/recalculate';
import { upholsteryName } from './carpetPrice';
import { CarpetWorksheet } from './carpetWorksheet';

/**
 * Offers 0 to 100 pieces, where 0 leaves a kind of furniture out of the price.
 */
const quantities = Array.from({ length: 101 }, (_, quantity) => quantity);

/** Furniture that is cleaned along with the carpet. */
@Component({
  selector: 'sv-upholstery',
  templateUrl: './upholsterySection.html',
  styleUrl: './upholsterySection.scss',
  imports: [FilterSelect, FoldingSection, MatCheckbox, PriceRange, Recalculate],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UpholsterySection {
  protected readonly sheet = inject(CarpetWorksheet);
  protected readonly tab = inject(PriceTab);
  protected readonly quantities = quantities;
  protected readonly sameText = sameText;
  /**
   * Positions 3 and 4 get short names of their own; the rest keep the server's.
   */
  protected readonly nameOf = upholsteryName;
  /**
   * The fields that priceLines reads from an upholstery row.
   */
  protected readonly extras = [
    { field: 'protect', label: 'Protect' },
    { field: 'deodorize', label: 'Deod' },
  ] as const;

  /**
   * Adds up low and high ends apart, from prices already rounded, so the total matches the sum of
   * the rows on show. Without rows it is 0 to 0.
   */
  protected readonly total = computed(() => {
    const prices = this.sheet.upholstery().map(({ price }) => price);
    const sum = (end: 'low' | 'high') => prices.reduce((all, price) => all + price[end], 0);
    return { low: sum('low'), high: sum('high') };
  });
}
