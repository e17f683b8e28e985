/*
 * Shows the figures that `summaryOf` works out from the given lines, each with its label. Both
 * inputs are signals, so the figures are worked out again when a parent passes another array or
 * label type. Three figures stand in a row, or two on a narrow screen, with a line above the later
 * rows.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { PaneLine } from '@/domain/Bids/Records/windowRows';
import { summaryOf } from '@/domain/Bids/Panes/paneRules';

/** The six totals of some pane lines, in two rows. */
@Component({
  selector: 'sv-pane-totals',
  template: `
    <dl>
      @for (figure of summary(); track figure.label) {
        <div>
          <dt class="svQuiet">{{ figure.label }}</dt>
          <dd>{{ figure.total }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    @use 'width';
    :host {
      display: block;
    }
    dl {
      display: grid;
      grid-template-columns: repeat(3, minmax(0, 1fr));
      row-gap: var(--sv-space-3);
      margin: 0;
      text-align: center;
    }
    div:nth-child(n + 4) {
      padding-top: var(--sv-space-3);
      border-top: 1px solid var(--sv-line);
    }
    dd {
      margin: 0;
      font-size: var(--sv-text-large);
      font-weight: 600;
      font-variant-numeric: tabular-nums;
      overflow-wrap: anywhere;
    }
    @include width.narrow {
      dl {
        grid-template-columns: 1fr 1fr;
      }
      div:nth-child(n + 3) {
        padding-top: var(--sv-space-3);
        border-top: 1px solid var(--sv-line);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaneTotals {
  readonly lines = input.required<readonly PaneLine[]>();
  readonly typeLabel = input<'short' | 'title'>('short');

  /**
   * A count changed inside the same array would go unnoticed, since an input compares by identity;
   * the parent has to pass a new array.
   */
  protected readonly summary = computed(() => summaryOf(this.lines(), this.typeLabel()));
}
