/*
 * Opens the inspection behind a ticket for users with inspection access, and for those assigned to
 * the ticket. The general right is checked first and needs no request; only without it are the
 * ticket's assigned employees fetched. A refusal and a failed request each end in a message and no
 * navigation.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { hasInspectionAccess } from '@/common/Account/rights';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { EmployeeAssignmentsService } from '@/domain/Employees/employeeAssignmentsService';
import { TicketScreenState } from '../Ticket/ticketScreenState';

/** The inspection that has raised the ticket. For the `providers` of the Info tab. */
@Injectable()
export class SourceInspection {
  private readonly state = inject(TicketScreenState);
  private readonly assignments = inject(EmployeeAssignmentsService);
  private readonly history = inject(HistoryService);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly screen = inject(DestroyRef);

  readonly view = runOnce(async () => {
    // The check can take a request and a dialog's time. Who has left the tab by then must not be
    // pulled to another screen.
    if (!(await this.mayView()) || this.screen.destroyed) return;
    const params = { inspectionId: this.state.ticket().inspectionId, inspectionData: null, fromTicket: true };
    await this.history.go('member.inspections.detail.info', params);
  });

  /** If not, the user is told why. */
  private async mayView(): Promise<boolean> {
    if (hasInspectionAccess(this.state.user)) return true;
    try {
      if (await this.isAssigned()) return true;
      this.modals.openErrorModal("You don't have access to inspections, and aren't assigned to this ticket.");
    } catch (error) {
      // A failed request counts as no access, but with its own message, so the user isn't told
      // they are unassigned when that is unknown.
      this.online.showFailure(toFailure(error), 'The inspection could not be opened. Please try again.');
    }
    return false;
  }

  private async isAssigned(): Promise<boolean> {
    const { id: assignedId } = this.state.ticket();
    // Without an id there is nothing to ask the server, so the answer is no.
    if (!assignedId) return false;
    const assigned = await this.assignments.getAssignedEmployees({ assignedId, type: 'Ticket' });
    // An empty list gives false. Errors of the request are left to mayView.
    return assigned.some(({ employeeId }) => sameText(employeeId, this.state.user.employeeId));
  }
}
