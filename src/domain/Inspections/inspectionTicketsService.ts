import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { limitConcurrency } from '@/common/Utils/limitConcurrency';
import { msg } from '@/common/Utils/msg';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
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

/** Called without a signal, with the key of a try that the server may have taken. */
type Keep = (sentKey?: string) => Promise<void>;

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
  private readonly inTurn = limitConcurrency(1);

  /** Fails without a signal. */
  async createTicket(request: InspectionTicketRequest): Promise<InspectionTicketRef> {
    const fail = () => Promise.reject(new RequestFailure('offline', 0, 'There is no connection'));
    return (await this.createOrKeep(request, fail))!;
  }

  /**
   * For the inspection on screen, unless it has another ticket by now than the former one that the screen knows of: the
   * office may have completed it too, or the user has left the screen, come back and asked again.
   */
  createNext(
    request: InspectionTicketRequest,
    formerTicketId: string | null | undefined,
    keep: Keep,
  ): Promise<{ ticketId: string; ticketNumber?: string } | undefined> {
    return this.inTurn(async () => {
      const key = this.inspections.keyOf(request.inspectionId);
      const ticketId = (await this.inspections.getInspectionById(key).catch(() => null))?.ticketId;
      if (ticketId && !sameText(ticketId, formerTicketId)) return { ticketId };
      return this.createOrKeep(request, keep);
    });
  }

  /** Trying again after a lost reply goes on with the ticket that the server has made. */
  private createOrKeep(
    request: InspectionTicketRequest,
    keep: Keep,
  ): Promise<InspectionTicketRef | undefined> {
    return this.creation.run<InspectionTicketRef | undefined>({
      table: 'Tickets/Ticket',
      content: { inspectionId: request.inspectionId, isInspectionTicket: 1 },
      send: async (key) => this.create(request, await this.prepare(request), key),
      keep: async (sentKey) => {
        await keep(sentKey);
        return undefined;
      },
    });
  }

  /** Changes nothing yet. */
  private async prepare(request: InspectionTicketRequest): Promise<Partial<Ticket>> {
    const { userId, customerId, customerBuildingId, description } = request;
    const now = new Date();
    const [categories, [alerts], scheduled] = await Promise.all([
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
      lateAlert: alerts?.lateAlert,
      lateAlertMin: alerts?.lateAlertMin,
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
    const description = Number(inspection.isDeficient) ? null : 'No deficiencies found!';
    const place = { customerId, customerBuildingId };
    const request = { userId, userAccessId, inspectionId, inspectionName, ...place, description };
    try {
      const { ticketNumber } = await this.createTicket(request);
      this.modals.openNotificationModal(msg`${ticketNumber} created`);
    } catch {
      const text = msg`The ticket of ${inspection.inspectionNumber} couldn't be created.<br>Open the inspection to try again.`;
      this.modals.openErrorModal(text, undefined, { focus: 'dialog' });
    }
  }
}
