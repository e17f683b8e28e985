/*
 * Draws the frame in which a trade's price screen appears: a bar for choosing the view, a notice
 * about changes that the price lacks, and the router's outlet. PriceTab and UncountedChanges are
 * provided here, so one instance of both lives as long as this frame.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { PriceTab } from './priceTab';
import { UncountedChanges } from './uncountedChanges';

/** The frame around the price screen of each trade, with the choice between its two views. */
@Component({
  selector: 'sv-price',
  template: `
    @if (tab.showViewBar()) {
      <div class="views" role="group" aria-label="View">
        @for (each of tab.views; track each.view) {
          <button
            type="button"
            [attr.aria-pressed]="each.view === tab.view()"
            (click)="tab.view.set(each.view)"
          >
            {{ each.label }}
          </button>
        }
      </div>
    }
    @if (uncountedChanges.areThere()) {
      <p class="waiting" role="status">Your latest changes count here after the next sync.</p>
    }
    <ui-view />
  `,
  styleUrl: './price.scss',
  imports: [UIView],
  providers: [PriceTab, UncountedChanges],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PriceController {
  protected readonly tab = inject(PriceTab);
  /**
   * Injecting it starts its effect, which waits for the reads that are handed to PriceTab.follow.
   */
  protected readonly uncountedChanges = inject(UncountedChanges);
}
