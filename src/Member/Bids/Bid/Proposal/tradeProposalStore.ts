/*
 * Connects the choices on the tab with the settings on the server. `draft` holds what was last
 * read, and `ProposalStore` what the user sees; saving compares the two. `load` has to finish
 * first, as `data()` throws until then, and with it saving, the preview path and the print
 * button's state.
 */
import { computed, inject, Injectable } from '@angular/core';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { BidService } from '@/domain/Bids/bidService';
import { toYesNo } from '@/domain/Bids/Proposals/flags';
import { ProposalSettings } from '@/domain/Bids/Proposals/proposalSettings';
import { readProposal, toSave, type TradeProposal } from '@/domain/Bids/Proposals/tradeProposal';
import type { Fields } from '@/domain/Bids/Records/wire';
import { navFromProposalOptionsConst } from '@/wiring/storageKeys';
import { ProposalStore } from './proposalStore';

/** The proposal of any bid but a janitorial one. */
@Injectable()
export class TradeProposalStore extends ProposalStore<TradeProposal> {
  private readonly settings = inject(ProposalSettings);
  private readonly bids = inject(BidService);
  private readonly storage = inject(LocalStorageService);
  private readonly history = inject(HistoryService);

  /**
   * Filled by `read`, in the same form as `write` hands over, so that the two can be compared.
   */
  private readonly draft = new RecordDraft<Fields>({}, { ignoresReply: true });

  readonly enableButton = computed(() => {
    const { proposal, work, measurement } = this.data();
    return proposal || work || measurement;
  });

  constructor() {
    super();
    // The options page led straight back here, and not by way of a screen whose back arrow took the step.
    const leadsHere = this.history.getHistory().at(-1)?.name === this.trade.screens.proposalState;
    // The mark is taken first, whether or not the step is there; left behind, it could remove a
    // wrong step on a later visit.
    if (this.storage.takeOnce(navFromProposalOptionsConst) && leadsHere) this.history.popHistory();
  }

  async lacksPrice(): Promise<boolean> {
    const { bidDB: db, bidTable: table } = this.trade;
    return !(await this.bids.hasPrice({ db, table, bidId: this.bidId }));
  }

  /**
   * No choice is required here, so nothing ever holds up a save.
   */
  isComplete = () => Promise.resolve(true);

  protected write() {
    // Taken from `data()`, so choices locked for want of measurements are written as left out.
    const shown = toSave(this.trade, this.data());
    this.draft.change(shown);
    // Changes and full choices both go along: fields the user left alone can keep what a colleague
    // has stored since.
    return this.draft.save((changes) => this.settings.save(this.trade, this.bidId, changes, shown));
  }

  previewPath(): string {
    const { proposal, measurement, work, taskView } = this.data();
    // For instance `task=preview&proposal=Y&buildingmeasurement=N&workspecs=N&taskView=B`.
    const query = new URLSearchParams({
      task: 'preview',
      proposal: toYesNo(proposal),
      buildingmeasurement: toYesNo(measurement),
      workspecs: toYesNo(work),
      taskView,
    });
    return `${this.trade.proposal.folder}?${query}`;
  }

  markPreview(): void {
    // The choices travel in the path.
  }

  /** The page may lead to the Price tab, which then opens on its wording, and from where back leads here. */
  markOptions(): void {
    // The mark and the step belong together: the constructor takes the step back only when it
    // finds both.
    this.storage.set(navFromProposalOptionsConst, 'true');
    this.history.pushHistory({ name: this.trade.screens.proposalState, params: {} });
  }

  protected async read(): Promise<TradeProposal> {
    const stored = readProposal(this.trade, await this.settings.read(this.trade, this.bidId));
    // Marked before `load` lays the kept choices over the stored ones, so those still count as
    // changes when saving.
    this.draft.markSaved(toSave(this.trade, stored));
    return stored;
  }

  protected override unmeasured(data: TradeProposal): TradeProposal {
    // Set last, so 'B' replaces a stored 'A': there are no areas to go by yet.
    return { ...super.unmeasured(data), taskView: 'B' };
  }
}
