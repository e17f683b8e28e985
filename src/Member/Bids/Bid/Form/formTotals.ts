import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { BigFigure } from '../Measuring/bigFigure';
import { injectUnits } from '../Measuring/units';
import { AreasFormStore } from './areasFormStore';

/** The totals of the bid and of the chosen area, at the top of the measurement form. */
@Component({
  selector: 'sv-form-totals',
  template: `
    @let areaTotal = store.areaTotal();
    @let bidTotal = store.bidTotal();
    @if (!store.hasLayouts && bidTotal !== undefined) {
      <sv-big-figure label="Building" [value]="shown(bidTotal)" [unit]="units.footageLabel" />
    }
    @if (store.kind() === 'stairwells') {
      <sv-big-figure class="area" label="Area" [value]="store.flights()" unit="flights" />
    } @else if (areaTotal !== undefined) {
      <sv-big-figure
        class="area"
        [label]="store.hasLayouts ? 'Layout' : 'Area'"
        [value]="shown(areaTotal)"
        [unit]="units.footageLabel"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      min-height: var(--sv-touch);
    }
    .area {
      margin-inline-start: auto;
      text-align: end;
    }
  `,
  imports: [BigFigure],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormTotals {
  protected readonly store = inject(AreasFormStore);
  protected readonly units = injectUnits();

  /** Cut, not rounded. The server keeps four decimals, so 12 m² may come back as a hair less. */
  protected shown(sqft: number): string {
    return Math.trunc(Number(this.units.shown(sqft).toFixed(3))).toLocaleString('en-US');
  }
}
