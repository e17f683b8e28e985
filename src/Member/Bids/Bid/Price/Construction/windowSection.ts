/*
 * Shows the windows of the bid a few floors at a time, with the choices and prices that belong to
 * them. It keeps only the page being shown; panes, choices and prices live in WindowCleaning, so
 * turning a page loses nothing.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Field } from '@/common/Widgets/field/field';
import { FoldingSection } from '@/common/Widgets/foldingSection/foldingSection';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { PriceTab } from '../priceTab';
import { conditions } from '../Worksheet/lineInputs';
import { OptionField } from '../Worksheet/optionField';
import { PriceRange } from '../Worksheet/priceRange';
import { Recalculate } from '../Worksheet/recalculate';
import { Worksheet } from '../Worksheet/worksheet';
import { WindowCleaning } from './windowCleaning';

const floorsOnPage = 3;

/** How many panes there are on each floor, and what it costs to clean them. */
@Component({
  selector: 'sv-window-section',
  templateUrl: './windowSection.html',
  styleUrl: './windowSection.scss',
  imports: [Field, FoldingSection, FormsModule, IntInput, MatButton, OptionField, PriceRange, Recalculate],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WindowSection {
  protected readonly windows = inject(WindowCleaning);
  protected readonly sheet = inject(Worksheet);
  protected readonly tab = inject(PriceTab);

  /**
   * The fields are literal types, so that they fit what WindowCleaning.choose accepts.
   */
  protected readonly choices = [
    { field: 'condition', label: 'Glass Condition' },
    { field: 'accessibility', label: 'Accessibility' },
  ] as const;
  /**
   * The kinds are the keys of WindowPrices.
   */
  protected readonly work = [
    { kind: 'in', label: 'In Only' },
    { kind: 'out', label: 'Out Only' },
    { kind: 'inOut', label: 'In & Out' },
  ] as const;
  protected readonly options = conditions;

  protected readonly page = signal(0);
  /**
   * Pages count from 0: 20 floors by 3 fill 7 pages, so the last is 6 and shows floors 19 and 20.
   * It is worked out once, as edits don't change the number of floors.
   */
  protected readonly lastPage = Math.ceil(this.windows.floors().length / floorsOnPage) - 1;
  protected readonly floors = computed(() =>
    this.windows.floors().slice(this.page() * floorsOnPage, (this.page() + 1) * floorsOnPage),
  );

  /**
   * The endings hold for floors 1 to 20.
   */
  protected floorLabel(floor: string): string {
    return { 1: '1st', 2: '2nd', 3: '3rd' }[floor] ?? `${floor}th`;
  }
}
