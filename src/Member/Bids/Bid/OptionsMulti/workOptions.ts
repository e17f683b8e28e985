import { computed, inject, Injectable, linkedSignal } from '@angular/core';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { BidShell } from '../bidShell';
import { listHeader } from '../Measuring/viewHeaders';

/** The parameter `bidInfo` with which the Total tab shows one area in place of the building. */
export interface AreaViewInfo {
  /** The area's row. */
  id: string;
  fromAreaId: string;
  reportId: string;
  /** The area's entry in the catalogue. */
  areaId: string;
  areaName: string;
  /** The signed-in user's. */
  userAccessId: string;
  fromArea: true;
}

/** What the tabs and pickers of the worktype options share. They are created only once it is loaded. */
@Injectable()
export class WorkOptions {
  private readonly shell = inject(BidShell);
  private readonly bids = inject(TradeBids);
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);

  /** A window bid has no areas, so no second tab, and counts as commercial. */
  readonly hasAreas = !!this.shell.trade.areas;
  readonly load = new PageLoad(
    async () => this.hasAreas && this.bids.getResidentialByModule(this.shell.trade, this.shell.bid()),
  );
  readonly isResidential = computed(() => !!this.load.value());
  readonly buildingWord = computed(() => (this.isResidential() ? 'Residence' : 'Building'));
  readonly totalTitle = computed(() => `Total ${this.buildingWord()}`);

  /** Off at the start of each screen. */
  readonly showsTabs = linkedSignal({ source: this.frame.screenNumber, computation: () => false });

  /** The header of both tabs. */
  setMenu(): void {
    this.frame.fill(listHeader('Options', () => this.history.goBack()));
    this.showsTabs.set(true);
  }
}
