/*
 * Holds the state of the Info tab: an editable draft of the bid's record, and beside it what
 * surrounds the record, such as its place, users and combined status. A load reads the record
 * first, then the rest side by side, and puts the record in the draft last. The name, the link and
 * the bedroom and bathroom figures are computed from the draft, so they follow edits that are not
 * saved yet. The page's value does not: it is replaced by a load or through `update`.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UserAccessService } from '@/common/Account/userAccessService';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { sameText } from '@/common/Utils/sameText';
import { notesToStore } from '@/common/Widgets/notesEditor/notesToStore';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import type { CombinedStatus } from '@/domain/Bids/Combined/combinedBid';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';
import type { Bid } from '@/domain/Bids/Records/bid';
import { linkOf } from '@/domain/Bids/Records/placeLink';
import { rowsOf } from '@/domain/Bids/replies';
import { FollowUpsService, sendDateOf } from '@/domain/FollowUps/followUpsService';
import type { TradeModule } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { BidPlaces, type BidPlace } from './bidPlaces';
import { InfoRecord } from './infoRecord';
import type { Assignee } from './infoRules';
import { TradeFactsReader, type TradeFacts } from './tradeFacts';

export interface BidInfo extends TradeFacts {
  combined: CombinedStatus;
  place: BidPlace;
  users: Assignee[];
  /**
   * Undefined when the record's assignee is not among `users`.
   */
  assignee: Assignee | undefined;
  /**
   * Also true when the follow-ups could not be read, so it means that there may be some.
   */
  hasFollowUps: boolean;
}

/** The bid's record while it is edited. */
class BidDraft extends RecordDraft<Bid> {
  constructor({ record }: TradeModule) {
    // The three fields of the link form one group: the id is read by its type, and the building
    // belongs to the customer.
    super({}, { together: [['linkType', record.customerField, 'customerBuildingId']] });
  }

  override toStore(): Bid {
    // Only the notes are converted, with the stored ones at hand. Empty or missing notes pass as
    // they are.
    const { notes, ...fields } = this.values();
    return { ...fields, notes: notes && notesToStore(notes, this.stored().notes) };
  }
}

/** What the Info tab shows, and the record that it edits. For that screen's `providers`. */
@Injectable()
export class InfoStore {
  private readonly shell = inject(BidShell);
  private readonly record = inject(InfoRecord);
  private readonly places = inject(BidPlaces);
  private readonly facts = inject(TradeFactsReader);
  private readonly combined = inject(CombinedBidReportsService);
  private readonly followUps = inject(FollowUpsService);
  private readonly access = inject(UserAccessService);

  readonly user = inject(SignedInUser).record;
  readonly trade = this.shell.trade;
  /**
   * Read once, when the store is made, so one store serves one bid for its whole life.
   */
  readonly bidId = this.shell.bid().id;
  /** The bid as the bid history and the combined bids name it. */
  readonly member = { id: this.bidId, module: this.trade.navName };

  readonly draft = new BidDraft(this.trade);
  /**
   * Stands below the draft and the injected services because the load uses them, and fields are
   * set in the order in which they are written.
   */
  readonly page = new PageLoad(() => this.load());
  readonly name = computed(() => this.draft.values()[this.trade.record.nameField] ?? '');
  readonly link = computed(() => linkOf(this.trade, this.draft.values()));
  readonly bedsAndBaths = computed(() => {
    const { bedrooms, bathrooms } = this.draft.values();
    // Bedrooms lose a fraction and bathrooms keep it: '2.5' gives 2 for the one and 2.5 for the
    // other. An empty text gives 0, an undefined value NaN.
    return { bedrooms: Math.trunc(Number(bedrooms)), bathrooms: Number(bathrooms) };
  });
  readonly isEditingNotes = signal(false);

  /** For the controls of the loaded page. */
  get info(): BidInfo {
    const info = this.page.value();
    if (!info) throw new Error('The bid information is not loaded yet');
    return info;
  }

  update(fields: Partial<BidInfo>): void {
    // Merges into a new object, so that the signal notices the change. As it reads `info`, it
    // throws while nothing is loaded.
    this.page.value.set({ ...this.info, ...fields });
  }

  async readHasFollowUps(): Promise<boolean> {
    // Trades without follow-ups need no request. For the others a failed request rejects, and the
    // caller decides what that means.
    if (!this.trade.screens.hasFollowUps) return false;
    const request = { reportId: this.bidId, sendDate: sendDateOf(new Date()) };
    return rowsOf(await this.followUps.getFutureFollowUps(request)).length > 0;
  }

  private async load(): Promise<BidInfo> {
    const { trade, bidId } = this;
    // Comes before the rest, as the link, the assignee and the building type are taken from it.
    const record = await this.record.read();
    // One failure here fails the whole load, except that of the follow-ups, which is caught on its
    // own.
    const [combined, place, users, assigneeId, hasFollowUps, facts] = await Promise.all([
      this.combined.statusOf(trade, bidId),
      this.places.read(linkOf(trade, record)),
      this.readUsers(),
      this.record.readAssignee(record),
      // Without a signal nobody knows: today's may never have been asked for.
      this.readHasFollowUps().catch(() => true),
      this.facts.read(trade, bidId, record[trade.record.buildingTypeField] ?? ''),
    ]);
    // Only after all reads, so that a failed load leaves the draft as it was.
    this.draft.markSaved(record);
    const assignee = users.find(({ userAccessId }) => sameText(userAccessId, assigneeId));
    return { ...facts, combined, place, users, assignee, hasFollowUps };
  }

  private async readUsers(): Promise<Assignee[]> {
    const request = { userId: this.user.userid, module: this.trade.accessKey };
    return rowsOf(await this.access.getUsersWithModuleAccess(request)).map(
      ({ id, userAccessId, firstName, lastName }) => ({
        id,
        userAccessId,
        displayName: `${firstName} ${lastName}`,
      }),
    );
  }
}
