import { inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { sameText } from '@/common/Utils/sameText';
import { InspectionTemplateService } from '@/domain/Inspections/inspectionTemplateService';
import { TicketTemplateService } from '@/domain/Tickets/ticketTemplateService';
import type { Numeric } from '../../Records/wire';
import { rowsOf } from '../../replies';
import type { ProposalData } from '../printOptions';
import type { SampleTemplate } from './highlightChoices';
import type { SampleKind } from './sampleCheck';

const newTemplateParams = ['newTicketTemplateId', 'newInspectionTemplateId'] as const;

/** The templates of a bid, one of each kind for the samples of its proposal. For a screen's `providers`. */
@Injectable()
export class SampleTemplates {
  private readonly tickets = inject(TicketTemplateService);
  private readonly inspections = inject(InspectionTemplateService);
  private readonly history = inject(HistoryService);
  /** Set on the way back from where a template was made. */
  private readonly params = { ...inject(UIRouterGlobals).params } as Partial<
    Record<(typeof newTemplateParams)[number], Numeric | null>
  >;

  readonly templates = signal<Record<SampleKind, SampleTemplate[]>>({ ticket: [], inspection: [] });

  async load(bidId: string): Promise<void> {
    const [tickets, inspections] = await Promise.all([
      this.tickets.getTemplateNamesForBid({ reportId: bidId }),
      this.inspections.getInspectionTemplateNamesForBid({ bidId }),
    ]);
    this.templates.set({
      ticket: rowsOf(tickets).map(({ id, templateName }) => ({ id, name: templateName })),
      inspection: rowsOf(inspections),
    });
  }

  chosen({ ticketId, inspectionId }: { ticketId?: unknown; inspectionId?: unknown }): Partial<ProposalData> {
    return {
      sampleTicket: this.find('ticket', ticketId),
      sampleInspection: this.find('inspection', inspectionId),
    };
  }

  /** Those just made take the place of the stored ones, and their pages are printed. They aren't saved yet. */
  justMade(): Partial<ProposalData> {
    const { newTicketTemplateId: ticketId, newInspectionTemplateId: inspectionId } = this.params;
    // A later return to the screen must not choose them again.
    for (const name of newTemplateParams) this.history.setCurrentParam(name, null);
    return {
      ...((ticketId || inspectionId) && { system: true }),
      ...(ticketId && { includeTicket: true, sampleTicket: this.find('ticket', ticketId) }),
      ...(inspectionId && {
        includeInspection: true,
        sampleInspection: this.find('inspection', inspectionId),
      }),
    };
  }

  private find(kind: SampleKind, id: unknown): SampleTemplate | null {
    return this.templates()[kind].find((template) => sameText(template.id, id as Numeric)) ?? null;
  }
}
