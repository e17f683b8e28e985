import { computed, inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { recordMissing } from '@/common/Requests/requestFailure';
import { dataOrThrow, resultOf, together, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidRecords } from '@/domain/Bids/bidRecords';
import { BidService } from '@/domain/Bids/bidService';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import type { CombinedBid_Report, CombinedMember } from '@/domain/Bids/Combined/combinedBid';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';
import { prepareCombinedBidData } from '@/domain/Bids/Combined/combinedMemberView';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { SiteBids } from '@/domain/Bids/Opening/siteBids';
import { HighlightUsageService } from '@/domain/Bids/Proposals/highlightUsageService';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import { toLoadedBid } from '@/domain/Bids/Records/loadedBid';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { isEmptyReply } from '@/domain/Bids/replies';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { tradeOf, type TradeModule } from '@/wiring/tradeTable';
import { afterSync } from '../../Bid/Measuring/afterSync';
import { CountSaves } from '../../Bid/Measuring/countSaves';
import { KeptChoices, unsavedOf } from '../../keptChoices';
import {
  canPrint,
  isHidden,
  isOfAnother,
  readMember,
  readSecondary,
  withoutMeasured,
  type Member,
} from './member';

/** A bid that can still join, by the navigation name of its trade. */
type AvailableBids = Record<string, { reportid: string; reportname: string }[]>;

/** Choices by the ids of the members' rows. */
type Choices = Record<string, Partial<Member>>;

/** The package on show: the base bid, the bids that go with it, and what of each is printed. */
@Injectable()
export class CombinedEditor {
  private readonly service = inject(CombinedBidReportsService);
  private readonly bids = inject(BidService);
  private readonly tradeBids = inject(TradeBids);
  private readonly records = inject(BidRecords);
  private readonly site = inject(SiteBids);
  private readonly usage = inject(HighlightUsageService);
  private readonly userId = inject(SignedInUser).userId;
  private readonly samples = inject(SampleTemplates);
  private readonly keptChoices = inject(KeptChoices);
  private readonly countSaves = inject(CountSaves);

  readonly trade: TradeModule;
  readonly bidId: string;

  readonly members = signal<{ base: Member; secondaryBids: Member[] } | undefined>(undefined);
  readonly availableBids = signal<AvailableBids>({});
  readonly templates = this.samples.templates;
  readonly canPrint = computed(() => {
    const members = this.members();
    return !!members && canPrint(members.base, members.secondaryBids);
  });
  /** Which bids the package has, and for whom, to compare. */
  readonly contents = computed(() => {
    const { base, secondaryBids = [] } = this.members() ?? {};
    const others = secondaryBids.map((member) => [member.id, member.reportId, isOfAnother(base!, member)]);
    return JSON.stringify([base?.customerId, ...others]);
  });
  readonly hasEmptyBids = computed(() => !!this.members()?.secondaryBids.some(({ name }) => !name));
  /** The members' rows, each beside its copy as stored. */
  private readonly drafts = new Map<string, RecordDraft<CombinedBid_Report>>();
  /** The members as stored, by their rows' ids. */
  private readonly stored = new Map<string, Member>();
  /** Whether the highlights were logged, as it was when the editor was opened. While unknown, yes: a bid has one row. */
  private usageMark: Numeric | null = 1;

  readonly load = new PageLoad(() => this.read());

  constructor() {
    const active = inject(ActiveBids);
    // The page of a member's measurements was closed, which leaves that member the active bid.
    const wasMeasuring = inject(HistoryService).getHistory().at(-1)?.params['isMeasuring'];
    const base = wasMeasuring ? inject(BidHistoryService).popHistory() : undefined;
    if (base) active.makeCurrent(tradeOf(base.module), base.id);
    this.trade = active.selectedTrade()!;
    this.bidId = active.bidIdOf(this.trade)!;
    const saving = inject(ScreenSave);
    afterSync(() => {
      if (this.members() && !saving.busy()) void this.renew().catch(() => undefined);
    });
  }

  get combinedBidId(): string {
    return this.members()!.base.combinedBidId!;
  }

  private get keptAs(): string {
    return `combined ${this.trade.key} ${this.bidId}`;
  }

  private get kept(): Choices {
    return this.keptChoices.of(this.keptAs) as Choices;
  }

  /** Colleagues may have changed the package, or measured or moved its bids. What isn't saved yet stays chosen. */
  async renew(): Promise<void> {
    const [answer, others] = await Promise.all([this.askBase(this.combinedBidId), this.askSecondaries()]);
    const unsaved = this.unsaved();
    const stored = this.takeBase(answer);
    const base = { ...withoutMeasured(stored), ...unsaved[stored.id!] };
    this.members.update((members) => members && { ...members, base });
    const secondaryBids = this.showSecondaries(others, unsaved);
    await Promise.all(secondaryBids.map((member) => this.askAbout(member)));
  }

  /** By the members' rows. Those that aren't on show yet are as the last visit left them. */
  private unsaved(): Choices {
    const { base, secondaryBids } = this.members()!;
    const shown = [base, ...secondaryBids];
    return {
      ...this.kept,
      ...Object.fromEntries(
        shown.map((member) => [member.id, unsavedOf(member, this.stored.get(member.id!))]),
      ),
    };
  }

  private keepUnsaved(): void {
    this.keptChoices.keep(this.keptAs, this.unsaved());
  }

  change(member: Member, choices: Partial<Member>): void {
    this.update(member, (now) => ({ ...now, ...choices }));
    this.keepUnsaved();
  }

  /** Unticks what the member has no measurements for. */
  setBoxesForBid(member: Member): void {
    this.update(member, withoutMeasured);
    this.keepUnsaved();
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
    // No proposal waits for its log.
    if (purpose === 'email' && this.trade.key === 'janitorial' && !this.usageMark)
      void this.usage.prepareDataAndSave(this.userId, this.bidId, row, this.usageMark);
    const first = await this.saveMember(base);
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
    if (result.outcome !== 'failed') {
      this.stored.set(id!, member);
      this.keepUnsaved();
    }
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

  /** The base is read once. What isn't saved yet stays chosen, of the others too. */
  private async read(): Promise<true> {
    // A member may have been counted a moment ago.
    await this.countSaves.settled();
    if (!this.members()) await this.readBase();
    const answer = await this.askSecondaries();
    const secondaryBids = this.showSecondaries(answer, this.unsaved());
    // Until it is known, or when it can't be found out, everything can be ticked.
    for (const member of secondaryBids) void this.askAbout(member).catch(() => undefined);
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
    if (hasSamples)
      this.usage.checkBidUsage({ userId, bidId }).then(
        (mark) => (this.usageMark = mark),
        () => undefined,
      );
    const [answer] = await Promise.all([this.askBase(combinedBidId), hasSamples && this.samples.load(bidId)]);
    const stored = this.takeBase(answer);
    const shown = { ...stored, ...this.kept[stored.id!], ...(hasSamples && this.samples.justMade()) };
    this.members.set({ base: withoutMeasured(shown), secondaryBids: [] });
    this.keepUnsaved();
  }

  private askBase(combinedBidId: string) {
    const { trade, bidId: reportId } = this;
    return Promise.all([
      this.service.getBaseReport({ combinedBidId, reportId, module: trade.navName }),
      this.tradeBids.mayBeMeasured(trade, reportId),
    ]);
  }

  private takeBase([row, hasMeasurements]: [CombinedMember, boolean]): Member {
    if (isEmptyReply(row)) throw recordMissing();
    const { key, navName: module } = this.trade;
    const samples = key === 'janitorial' && this.samples.chosen(row);
    const member = { ...readMember({ ...row, module }), hasMeasurements, ...samples };
    this.watch(member);
    return member;
  }

  private askSecondaries() {
    const { combinedBidId } = this;
    return Promise.all([
      this.service.getSecondaryReports({ combinedBidId }),
      this.service.getAvailableReports({
        combinedBidId,
        baseReportId: this.bidId,
        baseReportModule: this.trade.navName,
      }),
    ]);
  }

  private showSecondaries(
    [rows, available]: Awaited<ReturnType<typeof this.askSecondaries>>,
    unsaved: Choices,
  ): Member[] {
    const secondaryBids = Object.values(rows ?? {})
      .map(readSecondary)
      .sort((a, b) => Number(a.position) - Number(b.position));
    for (const member of secondaryBids) this.watch(member);
    this.availableBids.set(available);
    const shown = secondaryBids.map((member) => ({ ...member, ...unsaved[member.id!] }));
    this.members.update((members) => members && { ...members, secondaryBids: shown });
    return secondaryBids;
  }

  private async askAbout(member: Member): Promise<void> {
    const { trade, reportId } = member;
    if (!trade || !reportId || isHidden(member)) return;
    const measured = this.tradeBids.mayBeMeasured(trade, reportId).then((hasMeasurements) => {
      this.learn(member, (now) => withoutMeasured({ ...now, hasMeasurements }));
    });
    const found = this.records.read(trade, reportId).then((bid) => {
      const { customerId } = toLoadedBid(trade, bid);
      this.learn(member, (now) => ({ ...now, customerId }));
    });
    await Promise.all([measured, found]);
  }

  /** What no user has chosen, so it isn't unsaved. */
  private learn(member: Member, change: (now: Member) => Member): void {
    this.stored.set(member.id!, change(this.stored.get(member.id!)!));
    this.update(member, change);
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
