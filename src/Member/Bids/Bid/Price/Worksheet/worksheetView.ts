import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { LoadingBars } from '@/common/Widgets/loading/loadingBars';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { Decision } from '../Decision/decision';
import { PriceTab } from '../priceTab';
import { WageRow } from './wageRow';
import { Worksheet } from './worksheet';

/**
 * A trade's price screen: the wage with whatever the trade puts below it, or the wording lines of the proposal.
 * `<sv-worksheet-view> … </sv-worksheet-view>`; rows marked `besideWage` stand on the wage's card.
 */
@Component({
  selector: 'sv-worksheet-view',
  template: `
    <sv-page-state
      [state]="sheet.load.state()"
      failedText="The price couldn't be loaded"
      (retry)="sheet.load.reload()"
    >
      @if (tab.view() === 'decision') {
        <sv-decision />
      }
      <div class="svPage" [hidden]="tab.view() === 'decision'">
        <section class="svCard">
          <sv-wage-row />
          <ng-content select="[besideWage]" />
        </section>
        <ng-content />
      </div>
    </sv-page-state>
    <sv-loading-bars clouded loadingText="Calculating" [loading]="sheet.calculating()" />
  `,
  styleUrl: './worksheetView.scss',
  imports: [Decision, LoadingBars, PageState, WageRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WorksheetView {
  protected readonly sheet = inject(Worksheet);
  protected readonly tab = inject(PriceTab);
}
