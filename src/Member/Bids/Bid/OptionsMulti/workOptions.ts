import { computed, inject, Injectable, linkedSignal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { HeaderAction } from '@/common/Frame/headerContract';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import type { WorkPlace } from '@/domain/Bids/Work/workPlace';
import { BidShell } from '../bidShell';
import { editHeader, listHeader } from '../Measuring/viewHeaders';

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

/** Any other `bidInfo` is the bid's record, or lost in a reload of the page. */
export function areaIn(params: Record<string, unknown>): AreaViewInfo | undefined {
  const bidInfo = params['bidInfo'] as AreaViewInfo | null;
  return bidInfo?.fromArea ? bidInfo : undefined;
}

/** What the tabs and pickers of the worktype options share. They are created only once it is loaded. */
@Injectable()
export class WorkOptions {
  private readonly shell = inject(BidShell);
  private readonly bids = inject(TradeBids);
  private readonly user = inject(SignedInUser);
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

  /** Without an area, the whole building. */
  placeOf(area?: Pick<AreaViewInfo, 'id' | 'areaId'>): WorkPlace {
    const bid = this.shell.bid();
    return {
      trade: this.shell.trade,
      view: area ? 'area' : 'building',
      bid: bid.id,
      owner: bid.userAccessId,
      user: this.user.userAccessId,
      isResidential: this.isResidential() ? 1 : 0,
      area: area?.id,
      catalogueArea: area?.areaId,
    };
  }

  /** The header of the pickers. */
  setAddMenu(add: HeaderAction, title = this.totalTitle()): void {
    this.frame.fill(editHeader(title, { cancel: () => this.history.goBack(), save: add, saveText: 'Add' }));
  }

  /** The header of both tabs. */
  setMenu(): void {
    this.frame.fill(listHeader('Options', () => this.history.goBack()));
    this.showsTabs.set(true);
  }
}
