/*
 * Makes the inspection's ticket or leads to the one it has. The signal attempt goes from 'none' to
 * 'running' and then to 'done' or 'failed', never back, and this is what limits an instance to one
 * attempt. A finished ticket, or a request kept for later, is written into the shared inspection
 * through link, and exists and open read it from there.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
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
  private readonly params = inject(UIRouterGlobals).params;
  private readonly modals = inject(ModalService);
  private readonly attempt = signal<'none' | 'running' | 'failed' | 'done'>('none');

  /**
   * A request that is only kept on the device counts as well, by its localTicketId.
   */
  readonly exists = computed(() => {
    const { ticketId, localTicketId } = this.state.inspection();
    return !!ticketId || !!localTicketId;
  });
  /**
   * Flattens areas to inspects to items and counts the deficient ones. It is also 0 while the
   * areas have no value, so 0 alone doesn't prove that nothing is deficient.
   */
  readonly deficiencies = computed(() => {
    const inspects = (this.state.areas.value() ?? []).flatMap((area) => area.inspects);
    return inspects.flatMap(({ inspectItems }) => inspectItems).filter(isDeficientItem).length;
  });
  readonly isCreating = computed(() => this.attempt() === 'running');
  /**
   * Once the areas are there, their count decides, even against the inspection's own flag. Until
   * then the flag does, through Number(), so that '1' and 1 both mean deficient.
   */
  readonly isDeficient = computed(() =>
    this.state.areas.value() ? this.deficiencies() > 0 : Number(this.state.inspection().isDeficient) === 1,
  );

  /** Opens the ticket, or makes one. */
  async open(): Promise<void> {
    // localTicketId is tested first, so a kept request leads to the notice even if there is a
    // ticketId too.
    const { ticketId, localTicketId } = this.state.inspection();
    if (localTicketId) this.modals.openOfflineNotice();
    else if (!ticketId) await this.create({ byUser: true });
    else {
      // Without a signal the way back may have to do with this copy.
      if (this.params['inspectionData'])
        this.history.setCurrentParam('inspectionData', this.state.inspection());
      await this.history.go('member.tickets.ticket.ticketInfo', { ticketId, fromInspection: true });
    }
  }

  /**
   * With byUser false the request carries null for userAccessId. This method doesn't look for an
   * existing ticket; open does that before it calls.
   */
  async create({ byUser }: { byUser: boolean }): Promise<void> {
    // After a failure each further call shows the error again and then stops at the next line, as
    // the attempt stays 'failed'.
    if (this.attempt() === 'failed') this.modals.openErrorModal(failedText);
    if (this.attempt() !== 'none') return;
    // Set before the first await, so that a second call made meanwhile finds 'running' and
    // returns.
    this.attempt.set('running');
    const {
      id: inspectionId,
      name: inspectionName,
      customerId,
      customerBuildingId,
      ticketId: formerTicketId,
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
    // Passed to createNext as a callback; byUser is fixed here, and only sentKey comes from the
    // service.
    const keep = (sentKey?: string) => this.keepRequest({ byUser, sentKey });
    try {
      const ticket = await this.tickets.createNext(request, formerTicketId, keep);
      this.attempt.set('done');
      // Without a ticket there is nothing to link here, yet the attempt counts as done. A kept
      // request has done its own linking in keepRequest.
      if (!ticket) return;
      this.link({ ticketId: ticket.ticketId });
      if (ticket.ticketNumber) this.modals.openNotificationModal(msg`${ticket.ticketNumber} created`);
    } catch {
      this.attempt.set('failed');
      this.modals.openErrorModal(failedText);
    }
  }

  /** The server makes the ticket in the next sync. */
  private async keepRequest(options: { byUser: boolean; sentKey?: string }): Promise<void> {
    // The link and the message wait for the request to be stored; if storing fails, neither
    // happens.
    this.link({ localTicketId: await this.requests.request(this.state.inspection(), options) });
    this.modals.openNotificationModal('Ticket will be created <br> when connected to internet');
  }

  /**
   * Merges into the inspection as it is now, so changes made to it during the wait are kept.
   */
  private link(link: Pick<ShownInspection, 'ticketId' | 'localTicketId'>): void {
    this.state.inspection.update((inspection) => ({ ...inspection, ...link }));
  }
}
