import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { msg } from '@/common/Utils/msg';
import { NetworkService } from '@/common/Utils/networkService';
import { unixSeconds } from '@/domain/Tickets/ticketHistory';
import { TicketCategoryService } from '@/domain/Tickets/ticketCategoryService';
import { TicketHistoryService } from '@/domain/Tickets/ticketHistoryService';
import { TicketService } from '@/domain/Tickets/ticketService';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import { InspectionService, type InspectionToMark } from './inspectionService';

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

/** Makes the ticket that sends the cleaners back to what an inspection has found. */
@Injectable({ providedIn: 'root' })
export class InspectionTicketsService {
  private readonly tickets = inject(TicketService);
  private readonly entries = inject(TicketHistoryService);
  private readonly categories = inject(TicketCategoryService);
  private readonly inspections = inject(InspectionService);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly network = inject(NetworkService);
  private readonly modals = inject(ModalService);
  private readonly user = inject(SignedInUser);

  async createTicket(request: InspectionTicketRequest): Promise<{ ticketId: string; ticketNumber: string }> {
    const { userId, userAccessId, inspectionId, customerId, customerBuildingId, description } = request;
    const now = new Date();
    const [categories, [lateAlerts], scheduled] = await Promise.all([
      this.categories.getUserCategoryList({ userId }),
      this.timePrefs.getLateAlerts({ userId }),
      this.timeZones.adjustDateForCreation(now),
    ]);
    const category = categories.find((each) => /inspection/i.test(each.category));
    if (!category) throw new Error('The account has no ticket category for inspections');

    const { ticketNumber } = dataOrThrow(await this.tickets.getNewTicketNumber({ userId }));
    const { id: ticketId } = dataOrThrow(
      await this.tickets.liveOnly.create({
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
      }),
    );
    const [link, entry] = await Promise.all([
      this.inspections.updateTicketId({ userId, inspectionId, ticketId }),
      this.entries.create({
        ticketId,
        userId,
        userAccessId,
        type: 'created',
        comment: null,
        date: unixSeconds(now),
        scheduledDate: unixSeconds(scheduled),
        anyTime: 1,
      }),
    ]);
    for (const result of [link, entry]) if (result.outcome === 'failed') throw result.failure;
    return { ticketId, ticketNumber };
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
