/*
 * Shows a card's title and a button that flips `showPriceWork` on the injected `PriceTab`. The
 * state lives there and not in the header, so other parts that read it, such as the total's own
 * price, follow the same click.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { PriceTab } from '../priceTab';

/** The head of a card, with the button that shows the prices of the user's own on all cards. */
@Component({
  selector: 'sv-work-header',
  template: `
    <h2>{{ title() }}</h2>
    @if (hasWork()) {
      <button matButton (click)="tab.showPriceWork.set(!tab.showPriceWork())">
        {{ tab.showPriceWork() ? 'Hide Work' : 'Show Work' }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--sv-space-2);
      align-items: center;
    }
    h2 {
      flex: 1 1 8rem;
      margin: 0;
      font-size: var(--sv-text-large);
    }
    button {
      flex: none;
      margin-inline: auto calc(-1 * var(--sv-space-3));
    }
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WorkHeader {
  readonly title = input.required<string>();
  /**
   * Shown unless a card opts out. This hides only the button and leaves the tab's state as it is.
   */
  readonly hasWork = input(true);

  protected readonly tab = inject(PriceTab);
}
