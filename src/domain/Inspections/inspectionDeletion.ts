/*
 * Looks for a linked ticket first, and only without one asks the user to confirm and sends the
 * deletion. With a ticket nothing is deleted: a message names it and can lead on to its screen.
 * Both ways end in one boolean for the caller.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ConfirmWriteDialog } from '@/common/Dialogs/confirmWrite/confirmWriteDialog';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { msg } from '@/common/Utils/msg';
import { InspectionService } from './inspectionService';

/** Deletes an inspection, unless a ticket was made from it. No screen offers it yet. */
@Injectable({ providedIn: 'root' })
export class InspectionDeletion {
  private readonly inspections = inject(InspectionService);
  private readonly confirm = inject(ConfirmWriteDialog);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly user = inject(SignedInUser);

  /** True once it is deleted. Throws when it isn't known whether there is a ticket. */
  async confirmDelete(inspectionId: string): Promise<boolean> {
    const { ticketId, ticketName } = await this.inspections.checkInspectionHasTicket({ inspectionId });
    if (ticketId) {
      // Awaited, so the caller gets its false only after the message is closed and any move to the
      // ticket's screen is done.
      await this.openLinkedTicketModal(ticketId, ticketName);
      return false;
    }
    const { userId } = this.user;
    return this.confirm.open('deleteInspectionModal', {
      message: 'Delete Inspection?',
      // Handed over as a function, so building the options sends nothing yet.
      write: () => this.inspections.deleteInspection({ userId, inspectionId }),
      failureText: 'The inspection could not be deleted. Please try again.',
    }).result;
  }

  private async openLinkedTicketModal(ticketId: string, ticketName: string | null): Promise<void> {
    const dialog = this.modals.openMessage<boolean | undefined>('linkedTicketModal', {
      message: msg`This inspection has a ticket:<br><b>${ticketName}</b><br>Delete that first.`,
      buttons: [
        { label: 'OK', secondary: true },
        { label: 'View Ticket', value: true },
      ],
    });
    // Only "View Ticket" carries a value. "OK" has none, so it leaves the user on the present
    // screen.
    if (await dialog.result) await this.history.go('member.tickets.ticket.ticketInfo', { ticketId });
  }
}
