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

  /** The stored templates, or those just made, whose pages are then printed. */
  choose(stored: { ticketId?: unknown; inspectionId?: unknown }): Partial<ProposalData> {
    const { newTicketTemplateId, newInspectionTemplateId } = this.params;
    // A later return to the screen must not choose them again.
    for (const name of newTemplateParams) this.history.setCurrentParam(name, null);
    const find = (kind: SampleKind, id: unknown) =>
      this.templates()[kind].find((template) => sameText(template.id, id as Numeric)) ?? null;
    return {
      sampleTicket: find('ticket', newTicketTemplateId || stored.ticketId),
      sampleInspection: find('inspection', newInspectionTemplateId || stored.inspectionId),
      ...((newTicketTemplateId || newInspectionTemplateId) && { system: true }),
      ...(newTicketTemplateId && { includeTicket: true }),
      ...(newInspectionTemplateId && { includeInspection: true }),
    };
  }
}
