/*
 * Creates a ticket or inspection template from a proposal's bid and gives back the new id. The
 * form picks an entry of the kinds record, which holds the texts and keys that differ, and calls
 * its create with the bid, the name and the picked days. Each create builds its own request,
 * because the two services expect different fields. Nothing is kept between calls, so calling
 * create twice makes two templates.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { dataOrThrow } from '@/common/Requests/saveResult';
import type { BidForTemplate } from '@/domain/Bids/Records/bidRows';
import { InspectionTemplateService } from '@/domain/Inspections/inspectionTemplateService';
import { TicketCategoryService } from '@/domain/Tickets/ticketCategoryService';
import { TicketTemplateService } from '@/domain/Tickets/ticketTemplateService';
import { serviceDays } from './serviceDays';

/** The only trade whose proposals hold samples. */
export const sampleModule = 'Janitorial';

/**
 * What the user has filled in, together with the bid it is for.
 */
export interface Sample {
  bid: BidForTemplate;
  name: string;
  /** Masks of the weekdays, added up. */
  pickedDays: number;
}

/** What differs between the two kinds of sample. */
export interface SampleKind {
  name: 'ticket' | 'inspection';
  placeholder: string;
  /**
   * When false, pickedDays has no effect: createInspection doesn't read it.
   */
  hasDays: boolean;
  /** Where the web site's session keeps the id. */
  sessionKey: string;
  /** The proposal's parameter for the id. */
  parameter: 'newTicketTemplateId' | 'newInspectionTemplateId';
  /** Gives the new template's id. */
  create: (sample: Sample) => Promise<string>;
}

/** Makes the sample ticket or inspection of a proposal from its bid. */
@Injectable({ providedIn: 'root' })
export class SampleCreator {
  private readonly categories = inject(TicketCategoryService);
  private readonly tickets = inject(TicketTemplateService);
  private readonly inspections = inject(InspectionTemplateService);
  private readonly user = inject(SignedInUser);

  /**
   * Keyed by the same name that each entry carries, so a kind can be looked up by the form's
   * input.
   */
  readonly kinds: Record<SampleKind['name'], SampleKind> = {
    ticket: {
      name: 'ticket',
      placeholder: 'Enter a ticket template name',
      hasDays: true,
      sessionKey: 'selectedTicketId',
      parameter: 'newTicketTemplateId',
      // An arrow function, so that create still finds this service when it is called on the entry.
      create: (sample) => this.createTicket(sample),
    },
    inspection: {
      name: 'inspection',
      placeholder: 'Enter an inspection template name',
      hasDays: false,
      sessionKey: 'selectedInspectionId',
      parameter: 'newInspectionTemplateId',
      create: (sample) => this.createInspection(sample),
    },
  };

  private async createTicket({ bid, name, pickedDays }: Sample): Promise<string> {
    const { userId, userAccessId } = this.user;
    // Comes first because the template needs the category's id. If the lookup fails, no template
    // has been made.
    const categoryId = await this.categories.getCategoryIdByName({ name: sampleModule, userId });
    // For frequency "3" and the mask 42 (Monday 32, Wednesday 8, Friday 2) the days are "", 32,
    // "", 8, "", 2, "", and extendedData holds the 42.
    const { days, extendedData } = serviceDays(bid.frequencyId, pickedDays);
    const data = {
      userId,
      userAccessId,
      reportId: bid.id || bid.reportid,
      moduleName: sampleModule,
      name,
      customerId: bid.customerId,
      customerBuildingId: bid.customerBuildingId || null,
      categoryId,
      isTemplate: 1,
      extendedData,
      days,
    } as const;
    // Errors are passed on to the caller, who has to tell the user.
    return dataOrThrow(await this.tickets.createFromBid({ data, userId, userAccessId }));
  }

  private async createInspection({ bid, name }: Sample): Promise<string> {
    const { userId, userAccessId } = this.user;
    // Here the bid goes by its reportid alone, and neither category nor days are sent. As with
    // tickets, an empty building id becomes null.
    const data = {
      bidId: bid.reportid,
      buildingTypeId: bid.buildingTypeId,
      customerId: bid.customerId,
      customerBuildingId: bid.customerBuildingId || null,
      name,
    };
    return dataOrThrow(await this.inspections.createTemplate({ data, userId, userAccessId }));
  }
}
