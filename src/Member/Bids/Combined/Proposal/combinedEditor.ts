import { computed, inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { HistoryService } from '@/common/Navigation/historyService';
import { dataOrThrow, resultOf, together, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidService } from '@/domain/Bids/bidService';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import type { CombinedBid_Report, CombinedMember } from '@/domain/Bids/Combined/combinedBid';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';
import { prepareCombinedBidData } from '@/domain/Bids/Combined/combinedMemberView';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { SiteBids } from '@/domain/Bids/Opening/siteBids';
import { HighlightUsageService } from '@/domain/Bids/Proposals/highlightUsageService';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { isEmptyReply } from '@/domain/Bids/replies';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { tradeOf, type TradeModule } from '@/wiring/tradeTable';
import { KeptChoices, unsavedOf } from '../../keptChoices';
import { canPrint, isHidden, readMember, readSecondary, withoutMeasured, type Member } from './member';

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
  private readonly keptChoices = inject(KeptChoices);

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
  /** The members' rows, each beside its copy as stored. */
  private readonly drafts = new Map<string, RecordDraft<CombinedBid_Report>>();
  /** The members as stored, by their rows' ids, and the unsaved choices of the visit before. */
  private readonly stored = new Map<string, Member>();
  private kept: Record<string, Partial<Member>>;
  /** Whether the highlights were logged, as it was when the editor was opened. */
  private usageMark: Numeric | null = null;

  readonly load = new PageLoad(() => this.read());

  constructor() {
    const active = inject(ActiveBids);
    // The page of a member's measurements was closed, which leaves that member the active bid.
    const wasMeasuring = inject(HistoryService).getHistory().at(-1)?.params['isMeasuring'];
    const base = wasMeasuring ? inject(BidHistoryService).popHistory() : undefined;
    if (base) active.makeCurrent(tradeOf(base.module), base.id);
    this.trade = active.selectedTrade()!;
    this.bidId = active.bidIdOf(this.trade)!;
    this.kept = this.keptChoices.take(this.keptAs) as typeof this.kept;
  }

  get combinedBidId(): string {
    return this.members()!.base.combinedBidId!;
  }

  private get keptAs(): string {
    return `combined ${this.trade.key} ${this.bidId}`;
  }

  /** Before the user looks at the package, or at a member, elsewhere. */
  keepUnsaved(): void {
    const { base, secondaryBids } = this.members()!;
    const unsaved = [base, ...secondaryBids].map((member) => [
      member.id,
      unsavedOf(member, this.stored.get(member.id!)),
    ]);
    this.keptChoices.keep(this.keptAs, Object.fromEntries(unsaved) as object);
  }

  change(member: Member, choices: Partial<Member>): void {
    this.update(member, (now) => ({ ...now, ...choices }));
  }

  /** Unticks what the member has no measurements for. */
  setBoxesForBid(member: Member): void {
    this.update(member, withoutMeasured);
  }

  addBid(): Promise<SaveResult> {
    return this.changeMembers(async () => {
      const { combinedBidId } = this;
      const position = await this.service.getNextPosition.liveOnly({ combinedBidId });
      dataOrThrow(await this.service.liveOnly.add({ combinedBidId, position }));
    });
  }

  /** Puts the bid in the member's place, which keeps its own row until the new one is stored. */
  selectBid(slot: Member, trade: TradeModule, reportId: string): Promise<SaveResult> {
    return this.changeMembers(async () => {
      const { combinedBidId } = this;
      const bid = await this.bids.get({ db: trade.bidDB, table: trade.bidTable, id: reportId });
      if (isEmptyReply(bid)) throw new Error('The bid is gone');
      const row: CombinedMember = { combinedBidId, reportId, module: trade.navName, position: slot.position };
      const member = readSecondary(row);
      dataOrThrow(await this.service.liveOnly.add(prepareCombinedBidData(member)));
      await this.removeRow(slot);
    });
  }

  removeBid(member: Member): Promise<SaveResult> {
    return this.changeMembers(async () => {
      await this.removeRow(member);
      const result = await this.service.updatePositions({ combinedBidId: this.combinedBidId });
      if (result.outcome === 'failed') throw result.failure;
    });
  }

  /** The base first: a package without it could not be opened again. */
  async saveCombinedData(purpose?: 'email'): Promise<SaveResult> {
    const { base, secondaryBids } = this.members()!;
    const row = prepareCombinedBidData(base);
    const writes = [this.saveMember(base)];
    if (purpose === 'email' && this.trade.key === 'janitorial' && !this.usageMark)
      writes.push(this.usage.prepareDataAndSave(this.userId, this.bidId, row, this.usageMark));
    const first = await together(writes);
    if (first.outcome === 'failed') return first;
    return together(secondaryBids.map((member) => this.saveSecondary(member)));
  }

  /** One that a colleague has removed meanwhile has nothing to save, and goes from the screen. */
  private async saveSecondary(member: Member): Promise<SaveResult> {
    const result = await this.saveMember(member);
    if (result.outcome !== 'failed' || !result.failure.isFinal) return result;
    const rows = await this.service.getSecondaryReports({ combinedBidId: this.combinedBidId });
    if (Object.values(rows ?? {}).some(({ id }) => sameText(id, member.id))) return result;
    const others = (members: readonly Member[]) => members.filter(({ id }) => id !== member.id);
    this.members.update((now) => now && { ...now, secondaryBids: others(now.secondaryBids) });
    return { outcome: 'saved', data: undefined };
  }

  /** With what the cached lists find its row by. */
  private async saveMember(member: Member): Promise<SaveResult> {
    const { id, combinedBidId, reportId, module } = member;
    const draft = this.drafts.get(id!)!;
    draft.change(prepareCombinedBidData(member));
    const result = await draft.save((changes) =>
      this.service.save(id!, { id, combinedBidId, reportId, module, ...changes }),
    );
    if (result.outcome !== 'failed') this.stored.set(id!, member);
    return result;
  }

  private watch(member: Member): void {
    const together = [
      ['includeTicket', 'ticketId'],
      ['includeInspection', 'inspectionId'],
    ];
    const options = { together, ignoresReply: true };
    this.drafts.set(member.id!, new RecordDraft(prepareCombinedBidData(member), options));
    this.stored.set(member.id!, withoutMeasured(member));
  }

  private async changeMembers(steps: () => Promise<void>): Promise<SaveResult> {
    const result = await resultOf(steps);
    // After a failure too: a second try would repeat the steps that went well.
    await this.load.reload();
    return result;
  }

  /** The base is read once: later it keeps what is ticked, while of the others only what was saved is left. */
  private async read(): Promise<true> {
    if (!this.members()) await this.readBase();
    await this.readSecondaries();
    return true;
  }

  private async readBase(): Promise<void> {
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
    const stored = { ...member, ...(hasSamples && this.samples.chosen(base)) };
    this.watch(stored);
    const shown = { ...stored, ...this.kept[stored.id!], ...(hasSamples && this.samples.justMade()) };
    this.members.set({ base: withoutMeasured(shown), secondaryBids: [] });
  }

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
    for (const member of secondaryBids) this.watch(member);
    this.availableBids.set(available);
    const shown = secondaryBids.map((member) => ({ ...member, ...this.kept[member.id!] }));
    this.kept = {};
    this.members.update((members) => members && { ...members, secondaryBids: shown });
    for (const member of secondaryBids) void this.measure(member);
  }

  /** Until it is known, or when it can't be found out, everything can be ticked. */
  private async measure(member: Member): Promise<void> {
    if (!member.trade || isHidden(member)) return;
    const asked = this.tradeBids.getMeasurementDataByModule(member.trade, member.reportId!);
    const hasMeasurements = await asked.catch(() => undefined);
    const measured = (now: Member) => withoutMeasured({ ...now, hasMeasurements });
    this.stored.set(member.id!, measured(this.stored.get(member.id!)!));
    this.update(member, measured);
  }

  private update(member: Member, change: (now: Member) => Member): void {
    const changed = (each: Member) => (sameText(each.id, member.id) ? change(each) : each);
    this.members.update(
      (members) =>
        members && { base: changed(members.base), secondaryBids: members.secondaryBids.map(changed) },
    );
  }

  private async removeRow({ id }: Member): Promise<void> {
    const removed = await this.service.removeCombinedBid({ id: id!, combinedBidId: this.combinedBidId });
    if (removed.outcome === 'failed') throw removed.failure;
  }
}
