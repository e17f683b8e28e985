/*
 * Edits one room draft that the surrounding screen owns. An edit replaces the object in the
 * two-way `draft`, so the screen gets the change and the computed values follow. `rules` and
 * `kind` decide which surface is found and whether a total is shown. Nothing is stored or checked
 * for completeness here.
 */
import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Field } from '@/common/Widgets/field/field';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { ChoiceButtons } from './choiceButtons';
import type { RoomDraft, RoomKind } from './roomDraft';
import { withoutNoise, withSize, type RoomRules } from './roomRules';
import { figure, injectUnits } from './units';

/** The fields of one room or stairwell entry. The screen around it has the buttons, and saves. */
@Component({
  selector: 'sv-room-editor',
  templateUrl: './roomEditor.html',
  styleUrl: './roomEditor.scss',
  imports: [ChoiceButtons, DecimalInput, Field, FilterSelect, FormsModule, HelpButton, IntInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RoomEditor {
  readonly draft = model.required<RoomDraft>();
  readonly rules = input.required<RoomRules>();
  readonly kind = input.required<RoomKind>();
  readonly disabled = input(false);
  /** Marks what to fill in next. */
  readonly hint = input<'measurements' | 'surface'>();

  protected readonly units = injectUnits();
  protected readonly densities = (['light', 'average', 'heavy'] as const).map((code) => ({
    code,
    name: code,
  }));
  /**
   * Has to stay below `units`, as fields are set up in order. `field` is what `changeSize` takes.
   */
  protected readonly sizes = [
    { field: 'length', label: 'Length' },
    { field: 'width', label: 'Width' },
    { field: 'sqft', label: this.units.footageTitle },
  ] as const;

  /**
   * Undefined when the draft's code is not among the surfaces of the rules.
   */
  protected readonly surface = computed(() =>
    this.rules().surfaces.find(({ code }) => code === this.draft().surface),
  );
  protected readonly density = computed(() =>
    this.densities.find(({ code }) => code === this.draft().density),
  );

  /**
   * Quantity times the footage in the draft: 2 and 10.5 give 21. Stairwells have no total. With
   * `always` it reads 21.0, and is there for a single room too; otherwise it needs a quantity
   * above 1, as for one room it would repeat the footage.
   */
  protected readonly total = computed(() => {
    const quantity = figure(this.draft().qty);
    const total = quantity * figure(this.draft().sqft);
    if (this.kind() === 'stairwells') return undefined;
    if (this.rules().total === 'always') return { label: 'Total', value: total.toFixed(1) };
    return quantity > 1
      ? { label: `Total ${this.units.footageTitle}`, value: withoutNoise(total) }
      : undefined;
  });

  protected change(fields: Partial<RoomDraft>): void {
    this.draft.update((draft) => ({ ...draft, ...fields }));
  }

  protected changeSize(field: 'length' | 'width' | 'sqft', value: Numeric): void {
    // Unlike `change`, this hands the whole draft and the rules to `withSize`, so that one size
    // can affect the others.
    this.draft.update((draft) => withSize(draft, field, value, this.rules()));
  }
}
