/*
 * Turns the choices on each wording card into field changes for WordingLines, which holds the
 * lines, and turns a stored unit text back into a choice for the buttons. The symbols offered
 * follow the worksheet's currency, and the units follow the trade's setup and whether the bid is
 * metric. The chosen line in selectedWording is the one that the picker's paragraphs are meant
 * for.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { SelectOnEntry } from '@/common/Widgets/numberInput/selectOnEntry';
import { ChoiceButtons } from '../../Measuring/choiceButtons';
import { PriceTab } from '../priceTab';
import { Worksheet } from '../Worksheet/worksheet';
import { WordingLines, type WorktypeWording } from './wordingLines';
import { WordingPicker } from './wordingPicker';

/** What the bid's proposal says about the service and its price, a card for each wording line. */
@Component({
  selector: 'sv-decision',
  templateUrl: './decision.html',
  styleUrl: './decision.scss',
  imports: [ChoiceButtons, Field, FormsModule, GrowTextArea, MatButton, SelectOnEntry, WordingPicker],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Decision {
  protected readonly lines = inject(WordingLines);
  protected readonly tab = inject(PriceTab);
  protected readonly currency = inject(Worksheet).currency;

  /** The line that ready-made paragraphs are picked for. */
  protected readonly selectedWording = signal<WorktypeWording | undefined>(undefined);

  /**
   * A currency without a minor symbol in xml2 gets only "None" and the major one.
   */
  protected readonly symbols = computed(() => {
    const { xml1, xml2 } = this.currency();
    const minor = xml2 ? [{ code: 'minor' as const, name: xml2 }] : [];
    return [{ code: 'none' as const, name: 'None' }, { code: 'major' as const, name: xml1 }, ...minor];
  });

  /**
   * This text is what a line stores and what unitOf compares with, so it has to stay "/M2"
   * although the button shows "/M²".
   */
  private readonly areaUnit = this.tab.isMetric ? '/M2' : '/sq ft';
  protected readonly units = computed(() => [
    { code: 'none' as const, name: 'None' },
    { code: 'visit' as const, name: '/visit' },
    ...(this.lines.setup().hidesAreaUnit
      ? []
      : [{ code: 'area' as const, name: this.tab.isMetric ? '/M²' : '/sq ft' }]),
  ]);

  protected chooseSymbol(line: WorktypeWording, symbol: 'none' | 'major' | 'minor'): void {
    // Choosing "None" also empties the price, while a switch between major and minor leaves it as
    // it is.
    this.lines.change(line, { currency_symbol: symbol, ...(symbol === 'none' && { price: null }) });
  }

  protected chooseUnit(line: WorktypeWording, unit: 'none' | 'visit' | 'area'): void {
    const texts = { none: '', visit: '/visit', area: this.areaUnit };
    // The code and its text are written together, since unitOf reads only the text: "area" in a
    // metric bid stores "/M2".
    this.lines.change(line, { unit, price_unit: texts[unit] });
  }

  /** None of them for a text of the user's own. */
  protected unitOf({ price_unit }: WorktypeWording): 'none' | 'visit' | 'area' | undefined {
    if (!price_unit) return 'none';
    if (price_unit === '/visit') return 'visit';
    return price_unit === this.areaUnit ? 'area' : undefined;
  }
}
