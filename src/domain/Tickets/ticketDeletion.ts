import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { SaveResult } from '@/common/Requests/saveResult';
import { EmployeeAssignmentsService } from '@/domain/Employees/employeeAssignmentsService';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { TicketService } from './ticketService';
import { TicketTemplateService } from './ticketTemplateService';
import { TicketWorkService } from './work/ticketWorkService';
import { workModelOf, type WorkModel } from './workModel';

/**
 * Deletes a ticket or a template with what hangs on it in other databases. Both give the results of their deletes,
 * failed ones too, and throw only when the record can't be read.
 */
@Injectable({ providedIn: 'root' })
export class TicketDeletion {
  private readonly tickets = inject(TicketService);
  private readonly templates = inject(TicketTemplateService);
  private readonly work = inject(TicketWorkService);
  private readonly inspections = inject(InspectionService);
  private readonly assignments = inject(EmployeeAssignmentsService);
  private readonly user = inject(SignedInUser);

  /** The stored ticket, and where its work lines are. */
  async detectTicket(id: string) {
    const ticket = await this.tickets.get(id);
    return { ...workModelOf(ticket), ticket };
  }

  async detectTemplate(id: string) {
    const template = await this.templates.get(id);
    return { ...workModelOf(template), template };
  }

  async deleteTicket(ticketId: string): Promise<SaveResult[]> {
    const { ticket, ...workModel } = await this.detectTicket(ticketId);
    if (Number(ticket.isInspectionTicket)) {
      void this.inspections.removeTicketId({ userId: this.user.userId, ticketId });
    }
    const results = await Promise.all([
      this.tickets.deleteTicketCascade({ ticketId }),
      ...this.deleteWorkLines(workModel, { ticketId, isTemplate: 0 }),
    ]);
    if (results.some(({ outcome }) => outcome === 'failed')) console.error('Error: Failed to delete ticket');
    return results;
  }

  /** Its generated tickets stay, without their link to it. */
  async deleteTemplate(id: string): Promise<SaveResult[]> {
    const workModel = await this.detectTemplate(id);
    void this.tickets.removeTemplateId({ ticketTemplateId: id });
    void this.assignments.deleteAssignmentsByAssignedId({ assignedId: id, assignedType: 'TicketTemplate' });
    return Promise.all([
      this.templates.remove(id),
      ...this.deleteWorkLines(workModel, { ticketId: id, isTemplate: 1 }),
    ]);
  }

  private deleteWorkLines({ module, model }: WorkModel, owner: { ticketId: string; isTemplate: 0 | 1 }) {
    return module && model ? [this.work.deleteAreasAndTasks(module, model, owner)] : [];
  }
}
