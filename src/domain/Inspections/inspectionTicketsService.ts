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
import { unixSeconds } from '@/domain/Tickets/ticketHistory';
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
    const ticket = await this.createOrKeep(request);
    if (!ticket) throw new RequestFailure('offline', 0, 'There is no connection');
    return ticket;
  }

  /**
   * Trying again after a lost reply goes on with the ticket that the server has made. `keep` is called without a
   * signal, unless the server may have a ticket by then.
   */
  createOrKeep(
    request: InspectionTicketRequest,
    keep?: () => Promise<void>,
  ): Promise<InspectionTicketRef | undefined> {
    const record = {
      table: 'Tickets/Ticket',
      content: { inspectionId: request.inspectionId, isInspectionTicket: 1 },
    };
    let mayExist = this.creation.mayExist(record);
    return this.creation.run({
      ...record,
      send: async (key) => {
        const ticket = await this.prepare(request);
        mayExist = true;
        return this.create(request, ticket, key);
      },
      keep: async () => {
        if (mayExist) throw new RequestFailure('offline', 0, 'There is no connection');
        await keep?.();
        return undefined;
      },
    });
  }

  /** Changes nothing yet. */
  private async prepare(request: InspectionTicketRequest): Promise<Partial<Ticket>> {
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
    return {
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
  }

  private async create(
    { userId, userAccessId, inspectionId }: InspectionTicketRequest,
    ticket: Partial<Ticket>,
    key: string,
  ): Promise<InspectionTicketRef> {
    const made = dataOrThrow(await this.tickets.liveOnly.create(ticket, { key }));
    const ticketId = made.id;
    const link = await this.inspections.updateTicketId({ userId, inspectionId, ticketId });
    if (link.outcome === 'failed') throw link.failure;
    // Without its first entry the ticket is as good.
    const entry = await this.entries.create({
      ticketId,
      userId,
      userAccessId,
      type: 'created',
      comment: null,
      date: unixSeconds(new Date(ticket.dateCreated!)),
      scheduledDate: unixSeconds(new Date(ticket.scheduledDate!)),
      anyTime: 1,
    });
    if (entry.outcome === 'failed') console.error('Error: Failed to save ticket history', entry.failure);
    return { ticketId, ticketNumber: made.ticketNumber ?? ticket.ticketNumber ?? '' };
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
