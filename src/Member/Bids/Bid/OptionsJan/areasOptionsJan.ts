import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import type { BidArea } from '@/domain/Bids/Records/bidArea';
import { AreaListEditor } from '../AreaList/areaListEditor';

/** The options of a janitorial or moving bid begin with its areas or layouts. */
@Component({
  selector: 'sv-areas-options-jan',
  template: '<sv-area-list-editor (opened)="open($event)" />',
  imports: [AreaListEditor],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreasOptionsJanController {
  private readonly history = inject(HistoryService);

  protected open(areaInfo: BidArea): void {
    void this.history.go('member.bids.bid.optionsViewJan.tasks', { areaInfo });
  }
}
