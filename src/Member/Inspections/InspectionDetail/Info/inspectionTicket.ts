import { computed, DestroyRef, inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { msg } from '@/common/Utils/msg';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { InspectionTicketsService } from '@/domain/Inspections/inspectionTicketsService';
import { InspectionTicketRequests } from '@/domain/Inspections/offline/inspectionTicketRequests';
import { isDeficientItem } from '@/domain/Inspections/rating';
import { InspectionScreenState } from '../inspectionScreenState';

const failedText = "The ticket couldn't be created.<br>Come back to this tab to try again.";

/** The ticket of the inspection on show: at most one is made in each visit of the Info tab. */
@Injectable()
export class InspectionTicket {
  private readonly state = inject(InspectionScreenState);
  private readonly tickets = inject(InspectionTicketsService);
  private readonly requests = inject(InspectionTicketRequests);
  private readonly history = inject(HistoryService);
  private readonly modals = inject(ModalService);
  private hasBegun = false;

  readonly exists = computed(() => {
    const { ticketId, localTicketId } = this.state.inspection();
    return !!ticketId || !!localTicketId;
  });
  readonly deficiencies = computed(() => {
    const inspects = (this.state.areas.value() ?? []).flatMap((area) => area.inspects);
    return inspects.flatMap(({ inspectItems }) => inspectItems).filter(isDeficientItem).length;
  });
  readonly isDeficient = computed(() => this.deficiencies() > 0);

  constructor() {
    this.requests.whenCreated(this.state.inspection, (link) => this.link(link), inject(DestroyRef));
  }

  /** Opens the ticket, or makes one. */
  async open(): Promise<void> {
    const { ticketId, localTicketId } = this.state.inspection();
    if (localTicketId) this.modals.openOfflineNotice();
    else if (ticketId)
      await this.history.go('member.tickets.ticket.ticketInfo', { ticketId, fromInspection: true });
    else await this.create({ byUser: true });
  }

  async create({ byUser }: { byUser: boolean }): Promise<void> {
    if (this.hasBegun) return;
    this.hasBegun = true;
    const {
      id: inspectionId,
      name: inspectionName,
      customerId,
      customerBuildingId,
    } = this.state.inspection();
    const { userid: userId, userAccessId } = this.state.user;
    const request = {
      userId,
      userAccessId: byUser ? userAccessId : null,
      inspectionId,
      inspectionName,
      customerId,
      customerBuildingId,
      description: this.isDeficient() ? null : 'No deficiencies found!',
    };
    try {
      const ticket = await this.tickets.createOrKeep(request, () => this.keepRequest(byUser));
      if (!ticket) return;
      this.link({ ticketId: ticket.ticketId });
      this.modals.openNotificationModal(msg`${ticket.ticketNumber} created`);
    } catch {
      this.modals.openErrorModal(failedText);
    }
  }

  /** The server makes the ticket in the next sync. */
  private async keepRequest(byUser: boolean): Promise<void> {
    this.link({ localTicketId: await this.requests.request(this.state.inspection(), byUser) });
    this.modals.openNotificationModal('Ticket will be created <br> when connected to internet');
  }

  private link(link: Pick<ShownInspection, 'ticketId' | 'localTicketId'>): void {
    this.state.inspection.update((inspection) => ({ ...inspection, ...link }));
  }
}
