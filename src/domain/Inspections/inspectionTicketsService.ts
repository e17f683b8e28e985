import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { msg } from '@/common/Utils/msg';
import { NetworkService } from '@/common/Utils/networkService';
import { CreateOrKeep } from '@/domain/Sync/createOrKeep';
import type { Ticket } from '@/domain/Tickets/ticket';
import { TicketCategoryService } from '@/domain/Tickets/ticketCategoryService';
import { unixSeconds, type TicketHistory } from '@/domain/Tickets/ticketHistory';
import { TicketHistoryService } from '@/domain/Tickets/ticketHistoryService';
import { TicketService } from '@/domain/Tickets/ticketService';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import { InspectionService, type InspectionToMark } from './inspectionService';
import { InspectionInspectService } from './ratingServices';

export interface InspectionTicketRequest {
  userId: string;
  /** Null for a ticket that the app makes by itself: its first history entry then names nobody. */
  userAccessId: string | null;
  inspectionId: string;
  inspectionName: string;
  customerId: string;
  customerBuildingId: string | null;
  description: string | null;
}

export interface InspectionTicketRef {
  ticketId: string;
  ticketNumber: string;
}

/** All that is needed to make the ticket. */
export interface PreparedTicket {
  inspectionId: string;
  ticket: Partial<Ticket>;
  entry: Partial<TicketHistory>;
}

/** Makes the ticket that sends the cleaners back to what an inspection has found. */
@Injectable({ providedIn: 'root' })
export class InspectionTicketsService {
  private readonly tickets = inject(TicketService);
  private readonly entries = inject(TicketHistoryService);
  private readonly categories = inject(TicketCategoryService);
  private readonly inspections = inject(InspectionService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly creation = inject(CreateOrKeep);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly network = inject(NetworkService);
  private readonly modals = inject(ModalService);
  private readonly user = inject(SignedInUser);

  async createTicket(request: InspectionTicketRequest): Promise<InspectionTicketRef> {
    return this.create(await this.prepare(request));
  }

  /** Reads what the ticket needs. Until `create` nothing is changed. */
  async prepare(request: InspectionTicketRequest): Promise<PreparedTicket> {
    const { userId, customerId, customerBuildingId, description } = request;
    const now = new Date();
    const [categories, [lateAlerts], scheduled] = await Promise.all([
      this.categories.getUserCategoryList({ userId }),
      this.timePrefs.getLateAlerts({ userId }),
      this.timeZones.adjustDateForCreation(now),
    ]);
    const category = categories.find((each) => /inspection/i.test(each.category));
    if (!category) throw new Error('The account has no ticket category for inspections');

    const { ticketNumber } = dataOrThrow(await this.tickets.getNewTicketNumber({ userId }));
    const ticket: Partial<Ticket> = {
      ticketNumber,
      name: request.inspectionName,
      userId,
      moduleName: 'Inspections',
      categoryId: category.id,
      status: 'Open',
      customerId,
      customerBuildingId,
      dateCreated: now.toISOString(),
      scheduledDate: scheduled.toISOString(),
      description: description || null,
      isInspectionTicket: 1,
      ...lateAlerts,
    };
    const entry: Partial<TicketHistory> = {
      userId,
      userAccessId: request.userAccessId,
      type: 'created',
      comment: null,
      date: unixSeconds(now),
      scheduledDate: unixSeconds(scheduled),
      anyTime: 1,
    };
    return { inspectionId: request.inspectionId, ticket, entry };
  }

  /** Trying again after a lost reply goes on with the ticket that the server has made. */
  create({ inspectionId, ticket, entry }: PreparedTicket): Promise<InspectionTicketRef> {
    const { userId = '' } = ticket;
    return this.creation.run({
      table: 'Tickets/Ticket',
      content: { inspectionId, isInspectionTicket: 1 },
      send: async (key) => {
        const made = dataOrThrow(await this.tickets.liveOnly.create(ticket, { key }));
        const { id: ticketId, ticketNumber = ticket.ticketNumber } = made;
        const link = await this.inspections.updateTicketId({ userId, inspectionId, ticketId });
        if (link.outcome === 'failed') throw link.failure;
        // Without its first entry the ticket is as good.
        const added = await this.entries.create({ ...entry, ticketId });
        if (added.outcome === 'failed') console.error('Error: Failed to save ticket history', added.failure);
        return { ticketId, ticketNumber: ticketNumber ?? '' };
      },
      keep: () => Promise.reject(new RequestFailure('offline', 0, 'There is no connection')),
    });
  }

  /** Of an inspection that the caller knows by its name only, and only if it has found something. */
  async createInspectionTicket(inspectionId: string, inspectionName: string): Promise<void> {
    const { userId } = this.user;
    const [[place], isDeficient] = await Promise.all([
      this.inspections.getInspectionCustomerIds({ id: inspectionId, userId }),
      this.inspects.isInspectionDeficient({ inspectionId }),
    ]);
    if (!place || !Number(isDeficient)) return;
    const request = { userId, userAccessId: null, inspectionId, inspectionName, description: null };
    const { ticketNumber } = await this.createTicket({ ...request, ...place });
    this.modals.openNotificationModal(msg`${ticketNumber} created`);
  }

  /** For an inspection that isn't on screen. Nothing without a connection. */
  async createTicketForOther(inspection: InspectionToMark): Promise<void> {
    if (this.network.isOfflineApp()) return;
    const { id: inspectionId, name: inspectionName, customerId, customerBuildingId } = inspection;
    const { userId, userAccessId } = this.user;
    const { ticketNumber } = await this.createTicket({
      userId,
      userAccessId,
      inspectionId,
      inspectionName,
      customerId,
      customerBuildingId,
      description: Number(inspection.isDeficient) ? null : 'No deficiencies found!',
    });
    this.modals.openNotificationModal(msg`${ticketNumber} created`);
  }
}
