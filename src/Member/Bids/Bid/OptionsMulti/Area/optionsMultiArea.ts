/*
 * Shows the areas of the bid and leads from one of them to its totals. The list editor does the
 * work and reports by events: a change in progress hides the tabs through `WorkOptions`, and an
 * opened area is turned into the `bidInfo` parameter of the next screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { HistoryService } from '@/common/Navigation/historyService';
import { areaIdOf, areaNameOf, catalogueIdOf } from '@/domain/Bids/Areas/bidAreas';
import type { BidArea } from '@/domain/Bids/Records/bidArea';
import { AreaListEditor } from '../../AreaList/areaListEditor';
import { BidShell } from '../../bidShell';
import { WorkOptions, type AreaViewInfo } from '../workOptions';

/** The Area tab in the options of a trade with worktypes. */
@Component({
  selector: 'sv-options-multi-area',
  template: `
    <sv-area-list-editor
      [isResidential]="options.isResidential()"
      (changingChange)="options.showsTabs.set(!$event)"
      (opened)="open($event)"
    />
  `,
  imports: [AreaListEditor],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsMultiAreaController {
  protected readonly options = inject(WorkOptions);
  private readonly shell = inject(BidShell);
  private readonly history = inject(HistoryService);
  private readonly user = inject(SignedInUser);

  constructor() {
    this.options.setMenu();
  }

  protected open(area: BidArea): void {
    const { trade, bid } = this.shell;
    const id = areaIdOf(trade, area);
    // `areaId` is the id in the catalogue, while `id` and `fromAreaId` both hold the id from
    // `areaIdOf`. The two kinds must not be swapped. `bid()` is read on opening, so the current
    // bid counts.
    const bidInfo: AreaViewInfo = {
      id,
      fromAreaId: id,
      reportId: bid().id,
      areaId: catalogueIdOf(trade, area),
      areaName: areaNameOf(trade, area),
      userAccessId: this.user.record.userAccessId,
      fromArea: true,
    };
    void this.history.go('member.bids.bid.areasOptionsMulti.total', { bidInfo });
  }
}
