import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import { runOnce } from '@/common/Utils/runOnce';
import type { EmployeeAlertView } from '@/domain/Alerts/employeeAlert';
import { EmployeeService } from '@/domain/Employees/employeeService';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { SessionUser } from '@/wiring/sessionUser';

type Rights = Partial<SessionUser>;

const isOn = (flag: string | undefined) => !!Number(flag);

/** What an alert leads to, for users with the right to it. */
export const alertLinksOf = ({ triggerType }: Pick<EmployeeAlertView, 'triggerType'>, user: Rights) => ({
  ticket: triggerType === 'Ticket' && (isOn(user.access_tickets_full) || isOn(user.access_tickets_mobile)),
  inspection:
    triggerType === 'Inspection' &&
    (isOn(user.access_inspections_full) || isOn(user.access_inspections_mobile)),
  employee: user.access_employees_full === '1' || user.access_employees_read_only === '1',
});

/** Opens what an alert is about. */
@Injectable({ providedIn: 'root' })
export class AlertLinks {
  private readonly tickets = inject(TicketService);
  private readonly inspections = inject(InspectionService);
  private readonly employees = inject(EmployeeService);
  private readonly history = inject(HistoryService);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);

  readonly viewTaskInfo = runOnce(async ({ triggerType, triggerTypeId: id }: EmployeeAlertView) => {
    if (!this.online.onlineOrNotice()) return;
    const isTicket = triggerType === 'Ticket';
    const table = isTicket ? this.tickets : this.inspections;
    const exists = await this.answerOf(async () => !!((await table.get(id)) as { id?: string } | null)?.id);
    if (exists === undefined) return;
    if (!exists) await this.modals.openConfirmModal(`${triggerType} deleted`);
    else if (isTicket) await this.history.go('member.tickets.ticket.ticketInfo', { ticketId: id });
    else await this.history.go('member.inspections.detail.info', { inspectionId: id });
  });

  readonly viewEmployeeInfo = runOnce(async ({ employeeId, alertType }: EmployeeAlertView) => {
    if (!employeeId || !this.online.onlineOrNotice()) return;
    const contact = await this.answerOf(() => this.employees.getEmployeeContactInfo({ id: employeeId }));
    if (!contact) return;
    const { displayName, email, mobile } = contact;
    const employeesList = [{ displayName, email, mobile }];
    await this.history.go('member.employees', { employeesList, title: alertType });
  });

  /** Nothing once the user has been told why there is none. */
  private async answerOf<T>(ask: () => Promise<T>): Promise<T | undefined> {
    try {
      return await ask();
    } catch (error) {
      this.online.showFailure(toFailure(error), 'This could not be opened. Please try again.');
      return undefined;
    }
  }
}
