/*
 * Loads, changes and saves the proposal of a janitorial bid. What the screen shows is
 * ProposalData, while the server gets print options, so both read and write convert by
 * prepareBidData before they touch the draft. Reading marks the draft as saved, and writing sends
 * what differs from it. The log of the highlights runs beside this and holds up neither.
 */
import { computed, inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { RecordDraft } from '@/common/Forms/recordDraft';
import type { SaveResult } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { BidService } from '@/domain/Bids/bidService';
import { BidPrintService } from '@/domain/Bids/Proposals/bidPrintService';
import { serviceHighlights, systemPages } from '@/domain/Bids/Proposals/highlights';
import { HighlightUsageService } from '@/domain/Bids/Proposals/highlightUsageService';
import {
  readPrintOptions,
  type ProposalData,
  type ProposalPrintOptions,
} from '@/domain/Bids/Proposals/printOptions';
import { ProposalSettings } from '@/domain/Bids/Proposals/proposalSettings';
import { SampleCheck } from '@/domain/Bids/Proposals/screens/sampleCheck';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { previewConst } from '@/wiring/storageKeys';
import { ProposalStore } from './proposalStore';

/** How long the drop-down of a missing sample stands out. */
const markedFor = 3000;

/** The proposal of a janitorial bid, with its highlights and samples. */
@Injectable()
export class JanitorialProposalStore extends ProposalStore<ProposalData> {
  private readonly settings = inject(ProposalSettings);
  private readonly bids = inject(BidService);
  private readonly printing = inject(BidPrintService);
  private readonly usage = inject(HighlightUsageService);
  private readonly sampleTemplates = inject(SampleTemplates);
  private readonly samples = inject(SampleCheck);
  private readonly storage = inject(LocalStorageService);
  private readonly events = inject(AppEvents);
  private readonly userId = inject(SignedInUser).userId;
  /**
   * A copy from the time the store is made, which is what read goes by when it decides which parts
   * stand open.
   */
  private readonly params = { ...inject(UIRouterGlobals).params } as Readonly<Record<string, Numeric | null>>;

  readonly templates = this.sampleTemplates.templates;
  /**
   * Starts empty and is filled by read, so a write makes sense after the first read. The names
   * listed together are a tick and the template that belongs to it.
   */
  private readonly draft = new RecordDraft<Partial<ProposalPrintOptions>>(
    {},
    {
      together: [
        ['includeTicket', 'ticketId'],
        ['includeInspection', 'inspectionId'],
      ],
      ignoresReply: true,
    },
  );
  /** Whether the highlights were logged, as it was when the tab was opened. While unknown, yes: a bid has one row. */
  private usageMark: Numeric | null = 1;

  /**
   * One section, system page or ticked service highlight is enough. A service highlight is an
   * object and would count even when unticked, hence the look at its checked field. Samples alone
   * do not enable the button.
   */
  readonly enableButton = computed(() => {
    const data = this.data();
    const sections = [data.proposal, data.job, data.measurement, data.area];
    return (
      sections.some(Boolean) ||
      systemPages.some(({ key }) => data[key]) ||
      serviceHighlights.some(({ key }) => data[key]?.checked)
    );
  });

  /**
   * Both values may come as text, so they are compared as numbers: a finalprice of "0.00" with a
   * priceUsed of "1" lacks a price, while "120.00" does not. A finalprice that is null or no
   * number counts as none.
   */
  async lacksPrice(): Promise<boolean> {
    const { finalprice, priceUsed } = await this.bids.getAndFindPrice({ bidId: this.bidId });
    return !Number(finalprice) && !!Number(priceUsed);
  }

  /**
   * The callback sets the same field that read fills from openSystem, so the system part opens
   * when the check asks for it.
   */
  isComplete(): Promise<boolean> {
    return this.samples.checkSamples(this.data(), () => this.change({ system: true }), markedFor);
  }

  /**
   * Converts the data once and uses the same options for the draft, the log and the request, so
   * the three agree.
   */
  protected write(purpose?: 'email'): Promise<SaveResult> {
    const options = this.printing.prepareBidData(this.data());
    this.draft.change(options);
    // No proposal waits for its log.
    if (purpose === 'email')
      void this.usage.prepareDataAndSave(this.userId, this.bidId, options, this.usageMark);
    // Passes both the changes and the complete options. The draft must have taken the options
    // before this, or it would compare old values.
    return this.draft.save((changes) => this.settings.saveJanitorial(changes, options));
  }

  previewPath(): string {
    return `${this.trade.proposal.folder}?task=preview`;
  }

  markPreview(): void {
    this.events.emit('preview', 'To Preview');
    this.storage.set(previewConst, 'true');
  }

  markOptions(): void {
    // That page leads back here by itself.
  }

  /**
   * Puts together what is stored, which parts stand open and the chosen samples.
   */
  protected async read(): Promise<ProposalData> {
    const { bidId } = this;
    // Not awaited, so a slow log does not delay the tab. On failure the mark keeps its starting
    // value of 1, and the empty handler keeps the rejection from going unhandled.
    this.usage.checkBidUsage({ userId: this.userId, bidId }).then(
      (mark) => (this.usageMark = mark),
      () => undefined,
    );
    // The two run side by side, but both must have ended before the chosen samples are worked out
    // below.
    const [stored] = await Promise.all([
      this.settings.read(this.trade, bidId),
      this.sampleTemplates.load(bidId),
    ]);
    const { openSystem, openService } = this.params;
    // The order matters: the samples come last and replace fields of the same name from the stored
    // options. The viewer's return with an openSystem of 1 gives a system of true, and a missing
    // parameter gives false.
    const data = {
      ...readPrintOptions(bidId, stored),
      system: !!openSystem,
      service: !!openService,
      ...this.sampleTemplates.chosen(stored),
    };
    // Taken from the converted data, in the form that write compares later. Without this, an
    // untouched proposal would differ from an empty draft.
    this.draft.markSaved(this.printing.prepareBidData(data));
    return data;
  }

  /**
   * Kept out of read, whose result is marked as saved. A template that was just made is not stored
   * with the proposal yet.
   */
  protected override suggested(): Partial<ProposalData> {
    return this.sampleTemplates.justMade();
  }
}
