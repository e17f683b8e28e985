import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { PriceTab } from '../priceTab';
import { Worksheet } from './worksheet';

/** The button at the foot of each card. It stands out while the prices are those of older inputs. */
@Component({
  selector: 'sv-recalculate',
  template: `
    <button [matButton]="tab.changedFields().size ? 'filled' : 'tonal'" (click)="sheet.calculateAll()">
      Recalculate
    </button>
  `,
  styles: `
    :host {
      display: grid;
    }
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Recalculate {
  protected readonly tab = inject(PriceTab);
  protected readonly sheet = inject(Worksheet);
}
