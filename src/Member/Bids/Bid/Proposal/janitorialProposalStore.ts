import { computed, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { HistoryService } from '@/common/Navigation/historyService';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { sameText } from '@/common/Utils/sameText';
import { BidService } from '@/domain/Bids/bidService';
import { BidPrintService } from '@/domain/Bids/Proposals/bidPrintService';
import { serviceHighlights, systemPages } from '@/domain/Bids/Proposals/highlights';
import { HighlightUsageService } from '@/domain/Bids/Proposals/highlightUsageService';
import { readPrintOptions, type ProposalData } from '@/domain/Bids/Proposals/printOptions';
import { ProposalSettings } from '@/domain/Bids/Proposals/proposalSettings';
import type { SampleTemplate } from '@/domain/Bids/Proposals/screens/highlightChoices';
import { SampleCheck, type SampleKind } from '@/domain/Bids/Proposals/screens/sampleCheck';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { rowsOf } from '@/domain/Bids/replies';
import { InspectionTemplateService } from '@/domain/Inspections/inspectionTemplateService';
import { TicketTemplateService } from '@/domain/Tickets/ticketTemplateService';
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
  private readonly tickets = inject(TicketTemplateService);
  private readonly inspections = inject(InspectionTemplateService);
  private readonly samples = inject(SampleCheck);
  private readonly storage = inject(LocalStorageService);
  private readonly events = inject(AppEvents);
  private readonly history = inject(HistoryService);
  private readonly userId = inject(SignedInUser).userId;
  private readonly params = { ...inject(UIRouterGlobals).params } as Readonly<Record<string, Numeric | null>>;

  readonly templates = signal<Record<SampleKind, SampleTemplate[]>>({ ticket: [], inspection: [] });
  /** Whether the highlights were logged, as it was when the tab was opened. */
  private usageMark: Numeric | null = null;

  readonly enableButton = computed(() => {
    const data = this.data();
    const sections = [data.proposal, data.job, data.measurement, data.area];
    return (
      sections.some(Boolean) ||
      systemPages.some(({ key }) => data[key]) ||
      serviceHighlights.some(({ key }) => data[key]?.checked)
    );
  });

  async lacksPrice(): Promise<boolean> {
    const { finalprice, priceUsed } = await this.bids.getAndFindPrice({ bidId: this.bidId });
    return !Number(finalprice) && !!Number(priceUsed);
  }

  isComplete(): Promise<boolean> {
    return this.samples.checkSamples(this.data(), () => this.change({ system: true }), markedFor);
  }

  save(purpose?: 'email'): Promise<SaveResult> {
    const options = this.printing.prepareBidData(this.data());
    const writes = [this.settings.saveJanitorial(options)];
    if (purpose === 'email')
      writes.push(this.usage.prepareDataAndSave(this.userId, this.bidId, options, this.usageMark));
    return together(writes);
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

  protected async read(): Promise<ProposalData> {
    const { bidId } = this;
    const [stored, tickets, inspections, usageMark] = await Promise.all([
      this.settings.read(this.trade, bidId),
      this.tickets.getTemplateNamesForBid({ reportId: bidId }),
      this.inspections.getInspectionTemplateNamesForBid({ bidId }),
      this.usage.checkBidUsage({ userId: this.userId, bidId }),
    ]);
    this.usageMark = usageMark;
    const templates = {
      ticket: rowsOf(tickets).map(({ id, templateName }) => ({ id, name: templateName })),
      inspection: rowsOf(inspections),
    };
    this.templates.set(templates);

    const { newTicketTemplateId, newInspectionTemplateId, openSystem, openService } = this.params;
    // A later return to the tab must not choose them again.
    for (const name of ['newTicketTemplateId', 'newInspectionTemplateId'])
      this.history.setCurrentParam(name, null);
    const find = (list: SampleTemplate[], id: unknown) =>
      list.find((template) => sameText(template.id, id as Numeric)) ?? null;
    return {
      ...readPrintOptions(bidId, stored),
      system: !!(openSystem || newTicketTemplateId || newInspectionTemplateId),
      service: !!openService,
      sampleTicket: find(templates.ticket, newTicketTemplateId || stored['ticketId']),
      sampleInspection: find(templates.inspection, newInspectionTemplateId || stored['inspectionId']),
      ...(newTicketTemplateId && { includeTicket: true }),
      ...(newInspectionTemplateId && { includeInspection: true }),
    };
  }
}
