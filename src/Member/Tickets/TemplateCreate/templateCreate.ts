/*
 * Loads the bid named by the route, takes a name and, for kinds that have days, a set of weekdays,
 * then creates the sample and returns to the proposal with its id. The route parameters decide at
 * construction whether a sample is on offer; if not, the load throws and takes the same path as a
 * failed request. An effect watches the load and leaves the screen when it fails or yields no bid.
 * Creating runs checks first, then the write, then the session update, then the navigation, and a
 * failed write still leads back to the proposal, but without an id.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { UIRouterGlobals } from '@uirouter/angular';
import { SessionService } from '@/common/Account/sessionService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { CreateOnce } from '@/common/Forms/createOnce';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import { dataOrThrow, resultOf } from '@/common/Requests/saveResult';
import { Field } from '@/common/Widgets/field/field';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { IntervalService } from '@/domain/Alerts/intervalService';
import { BidService } from '@/domain/Bids/bidService';
import type { BidForTemplate } from '@/domain/Bids/Records/bidRows';
import { isEmptyReply } from '@/domain/Bids/replies';
import { SampleCreator, sampleModule, type SampleKind } from './sampleCreator';
import { daysHint, daysProblem, picksDays, weekdays } from './serviceDays';

/** Makes a recurring ticket or inspection of a bid, as a sample for its proposal, and hands its id back there. */
@Component({
  selector: 'sv-template-create',
  templateUrl: './templateCreate.html',
  styleUrl: './templateCreate.scss',
  imports: [Field, MatButton, MatCheckbox, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TemplateCreate {
  readonly kind = input.required<SampleKind['name']>();

  private readonly creator = inject(SampleCreator);
  private readonly bids = inject(BidService);
  private readonly session = inject(SessionService);
  private readonly polls = inject(IntervalService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly userId = inject(SignedInUser).userId;
  private readonly params = inject(UIRouterGlobals).params;
  /**
   * Held for the life of the component, so that repeated attempts to create go through the same
   * instance.
   */
  private readonly once = new CreateOnce<string>();
  /**
   * Needs both a bid id and the matching module. `readBid` throws without them, and `giveUp` uses
   * the same flag to choose where to go.
   */
  private readonly isOffered = !!this.params['bidId'] && this.params['module'] === sampleModule;

  protected readonly weekdays = weekdays;
  /**
   * Computed because `kind` is a required input, which Angular doesn't let a field initializer
   * read.
   */
  protected readonly sample = computed(() => this.creator.kinds[this.kind()]);
  /** Null when the bid isn't the user's. */
  protected readonly bid = new PageLoad<BidForTemplate | null>(() => this.readBid());
  protected readonly name = signal('');
  /**
   * A bit mask with one bit for each picked day; 0 means that none is picked.
   */
  protected readonly pickedDays = signal(0);
  /**
   * Empty while the bid is loading, for a kind without days, and for a frequency that doesn't let
   * the user pick days.
   */
  protected readonly daysHint = computed(() => {
    const { frequencyId } = this.bid.value() ?? {};
    return this.sample().hasDays && frequencyId && picksDays(frequencyId) ? daysHint(frequencyId) : '';
  });

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { innerText: 'Cancel', class: 'leftButton', click: () => this.goToProposal() },
    });
    // `untracked` keeps the signals that the leaving code reads from becoming dependencies of this
    // effect, which would otherwise run again and leave twice. The strict comparison with null
    // matters: a value that is still undefined must not send the user home.
    effect(() => {
      if (this.bid.state() === 'failed') untracked(() => void this.giveUp());
      else if (this.bid.value() === null) untracked(() => void this.history.goToNoHistory('member.home'));
    });
  }

  protected isPicked(mask: number): boolean {
    // With days 5 picked, mask 4 gives 5 & 4 = 4, so it is picked, while mask 2 gives 0. A mask
    // has to stay below bit 31, where the result would be negative.
    return (this.pickedDays() & mask) > 0;
  }

  protected pick(mask: number): void {
    // Exclusive or flips one day and leaves the others alone: 5 ^ 4 = 1 removes the day, and 1 ^ 4
    // = 5 brings it back.
    this.pickedDays.update((days) => days ^ mask);
  }

  protected async create(bid: BidForTemplate): Promise<void> {
    if (!this.saving.mayWrite() || !this.online.onlineOrNotice()) return;
    const problem = this.problemWith(bid);
    if (problem) return void this.modals.openErrorModal(problem);
    // Declared out here because the step that writes and the step that leaves are separate
    // functions and share the id through it.
    let id: string | undefined;
    await this.saving.leaveAfter(
      async () => {
        id = await this.polls.pauseDuring(() => this.createTemplate(bid));
        // The session gets the id before the screen is left, under the key that belongs to this
        // kind. After a failure there is no id and the session keeps what it had.
        if (id) await this.session.setSession({ [this.sample().sessionKey]: id });
      },
      () => this.goToProposal(id),
    );
  }

  private async readBid(): Promise<BidForTemplate | null> {
    if (!this.isOffered) throw new Error('No bid that could have a sample');
    const { module: db, bidId } = this.params;
    const bid = await this.bids.getBidForTemplateCreate({ db, bidId, userId: this.userId });
    // An empty reply is folded into null, so the effect in the constructor has one value to test
    // for a missing bid.
    return bid && !isEmptyReply(bid) ? bid : null;
  }

  private problemWith({ frequencyId }: BidForTemplate): string | undefined {
    // Trimming serves the check alone: a name of spaces is refused, but an accepted name is sent
    // as typed.
    if (!this.name().trim()) return 'Enter a template name';
    return this.sample().hasDays ? daysProblem(frequencyId, this.pickedDays()) : undefined;
  }

  /** Undefined after a failure, which the user has read by then. */
  private async createTemplate(bid: BidForTemplate): Promise<string | undefined> {
    const { name, create } = this.sample();
    const sample = { bid, name: this.name(), pickedDays: this.pickedDays() };
    try {
      return dataOrThrow(await this.once.run(sample, () => resultOf(() => create(sample))));
    } catch {
      console.error(`Error: Failed to create ${name} template`);
      // Waiting for the result holds back the return, and with it the navigation in `create`,
      // until the dialog is done.
      await this.modals.openErrorModal('Failed to create template').result;
      return undefined;
    }
  }

  private giveUp(): Promise<void> {
    return this.saving.leaveAfter(
      () => {
        // The failure is shown first and the screen is left once that dialog has closed. The
        // dialog's own result is dropped, as nothing here depends on it.
        const failure = toFailure(this.bid.failure());
        return this.online.showFailure(failure, 'Error loading create data').result.then(() => undefined);
      },
      () => (this.isOffered ? this.goToProposal() : this.history.goToNoHistory('member.home')),
    );
  }

  /**
   * "Cancel" and a failed creation both arrive without an id, and the default turns that into an
   * explicit null for the parameter.
   */
  private goToProposal(id: string | null = null): Promise<void> {
    // The same screen is reached from two places, and `page` tells which proposal state to return
    // to.
    const isOfOneBid = this.params['page'] === 'proposalReports';
    return this.history.goToNoHistory(isOfOneBid ? 'member.bids.bid.proposal' : 'member.combined.proposal', {
      [this.sample().parameter]: id,
    });
  }
}
