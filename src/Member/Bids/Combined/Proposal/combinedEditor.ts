import { computed, inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { dataOrThrow, resultOf, together, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidService } from '@/domain/Bids/bidService';
import type { CombinedMember } from '@/domain/Bids/Combined/combinedBid';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';
import { prepareCombinedBidData } from '@/domain/Bids/Combined/combinedMemberView';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { SiteBids } from '@/domain/Bids/Opening/siteBids';
import { HighlightUsageService } from '@/domain/Bids/Proposals/highlightUsageService';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import type { TradeModule } from '@/wiring/tradeTable';
import { canPrint, readMember, readSecondary, withoutMeasured, type Member } from './member';

/** A bid that can still join, by the navigation name of its trade. */
type AvailableBids = Record<string, { reportid: string; reportname: string }[]>;

/** The package on show: the base bid, the bids that go with it, and what of each is printed. */
@Injectable()
export class CombinedEditor {
  private readonly service = inject(CombinedBidReportsService);
  private readonly bids = inject(BidService);
  private readonly tradeBids = inject(TradeBids);
  private readonly site = inject(SiteBids);
  private readonly usage = inject(HighlightUsageService);
  private readonly userId = inject(SignedInUser).userId;
  private readonly samples = inject(SampleTemplates);

  readonly trade: TradeModule;
  readonly bidId: string;

  readonly members = signal<{ base: Member; secondaryBids: Member[] } | undefined>(undefined);
  readonly availableBids = signal<AvailableBids>({});
  readonly templates = this.samples.templates;
  readonly canPrint = computed(() => {
    const members = this.members();
    return !!members && canPrint(members.base, members.secondaryBids);
  });
  readonly hasEmptyBids = computed(() => !!this.members()?.secondaryBids.some(({ name }) => !name));
  /** Whether the highlights were logged, as it was when the editor was opened. */
  private usageMark: Numeric | null = null;

  readonly load = new PageLoad(() => this.read());

  constructor() {
    const active = inject(ActiveBids);
    this.trade = active.selectedTrade()!;
    this.bidId = active.bidIdOf(this.trade)!;
  }

  get combinedBidId(): string {
    return this.members()!.base.combinedBidId!;
  }

  change(member: Member, choices: Partial<Member>): void {
    this.members.update((members) => {
      if (!members) return members;
      const changed = (other: Member) =>
        sameText(other.id, member.id) ? withoutMeasured({ ...other, ...choices }) : other;
      return { base: changed(members.base), secondaryBids: members.secondaryBids.map(changed) };
    });
  }

  addBid(): Promise<SaveResult> {
    return resultOf(async () => {
      const { combinedBidId } = this;
      const position = await this.service.getNextPosition.liveOnly({ combinedBidId });
      dataOrThrow(await this.service.liveOnly.create({ combinedBidId, position }));
      await this.readSecondaries();
    });
  }

  /** Puts the bid in the member's place, which keeps its own row until the new one is stored. */
  selectBid(slot: Member, trade: TradeModule, reportId: string): Promise<SaveResult> {
    return resultOf(async () => {
      const { combinedBidId } = this;
      const bid = await this.bids.get({ db: trade.bidDB, table: trade.bidTable, id: reportId });
      if (!bid) throw new Error('The bid is gone');
      const row: CombinedMember = { combinedBidId, reportId, module: trade.navName, position: slot.position };
      const member = readSecondary(row);
      dataOrThrow(await this.service.liveOnly.create(prepareCombinedBidData(member)));
      await this.removeRow(slot);
      await this.readSecondaries();
    });
  }

  removeBid(member: Member): Promise<SaveResult> {
    return resultOf(async () => {
      await this.removeRow(member);
      const result = await this.service.updatePositions({ combinedBidId: this.combinedBidId });
      if (result.outcome === 'failed') throw result.failure;
      await this.readSecondaries();
    });
  }

  /** The base first: a package without it could not be opened again. */
  async saveCombinedData(purpose?: 'email'): Promise<SaveResult> {
    const { base, secondaryBids } = this.members()!;
    const row = prepareCombinedBidData(base);
    const writes: Promise<SaveResult>[] = [this.service.save(base.id!, row)];
    if (purpose === 'email' && this.trade.key === 'janitorial' && !this.usageMark)
      writes.push(this.usage.prepareDataAndSave(this.userId, this.bidId, row, this.usageMark));
    const first = await together(writes);
    if (first.outcome === 'failed') return first;
    return together(
      secondaryBids.map((member) => this.service.save(member.id!, prepareCombinedBidData(member))),
    );
  }

  private async read(): Promise<true> {
    const { trade, bidId, userId } = this;
    const own = { reportId: bidId, module: trade.navName };
    const row = await this.service.getReportForBid({ ...own, userId });
    if (!row) throw new Error('The bid has no package of its own');
    const combinedBidId = row.combinedBidId!;
    void this.site.setActiveBidInSession(trade, bidId);
    void this.site.setActiveCombinedBidInSession(combinedBidId);
    const hasSamples = trade.key === 'janitorial';
    const [base, hasMeasurements, usageMark] = await Promise.all([
      this.service.getBaseReport({ combinedBidId, ...own }),
      this.tradeBids.getMeasurementDataByModule(trade, bidId),
      hasSamples ? this.usage.checkBidUsage({ userId, bidId }) : null,
      hasSamples && this.samples.load(bidId),
    ]);
    this.usageMark = usageMark;
    const member = { ...readMember({ ...base, module: trade.navName }), hasMeasurements };
    const samples = hasSamples ? this.samples.choose(base) : {};
    this.members.set({ base: withoutMeasured({ ...member, ...samples }), secondaryBids: [] });
    await this.readSecondaries();
    return true;
  }

  /** The base keeps what is ticked; of the others only what was saved is left. */
  private async readSecondaries(): Promise<void> {
    const { combinedBidId } = this;
    const [rows, available] = await Promise.all([
      this.service.getSecondaryReports({ combinedBidId }),
      this.service.getAvailableReports({
        combinedBidId,
        baseReportId: this.bidId,
        baseReportModule: this.trade.navName,
      }),
    ]);
    const secondaryBids = Object.values(rows ?? {})
      .map(readSecondary)
      .sort((a, b) => Number(a.position) - Number(b.position));
    this.availableBids.set(available);
    this.members.update((members) => members && { ...members, secondaryBids });
    for (const member of secondaryBids) void this.measure(member);
  }

  /** Until it is known, or when it can't be found out, everything can be ticked. */
  private async measure(member: Member): Promise<void> {
    if (!member.trade) return;
    const asked = this.tradeBids.getMeasurementDataByModule(member.trade, member.reportId!);
    const hasMeasurements = await asked.catch(() => undefined);
    this.change(member, { hasMeasurements });
  }

  private async removeRow({ id }: Member): Promise<void> {
    const removed = await this.service.removeCombinedBid({ id: id!, combinedBidId: this.combinedBidId });
    if (removed.outcome === 'failed') throw removed.failure;
  }
}
