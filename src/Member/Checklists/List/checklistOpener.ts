import { inject, Injectable } from '@angular/core';
import { hasChecklistRight, hasTicketAccess } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { NetworkService } from '@/common/Utils/networkService';
import { kindOfChecklist, type ShownChecklist } from '@/domain/Checklists/checklist';
import { EmployeeTimesheetService } from '@/domain/TimeClock/employeeTimesheetService';
import { TimeClock } from '@/domain/TimeClock/timeClock';
import type { StateName } from '@/wiring/stateName';

type Listed = Pick<ShownChecklist, 'id' | 'ticketId' | 'isResults'>;
type Screen = [state: StateName, params: object];

/** What the user may do with a checklist that is opened from a list, which may be that of one ticket. */
export function detailParams(
  checklist: Listed,
  ticketId: string | undefined,
  { isCheckedIn = false, mayStart = false } = {},
) {
  const kind = kindOfChecklist(checklist);
  // The first change to a blueprint copies it for the ticket.
  const allowWrite =
    !!ticketId && isCheckedIn && (kind === 'inProgress' || (kind === 'blueprint' && mayStart));
  return {
    checklistId: checklist.id,
    ticketId: ticketId ?? checklist.ticketId,
    allowRead: kind !== 'blueprint' || allowWrite,
    allowWrite,
    fromTickets: !!ticketId && kind === 'result',
  };
}

/** Finds the screen behind a row of a list of checklists. */
@Injectable({ providedIn: 'root' })
export class ChecklistOpener {
  private readonly user = inject(SignedInUser);
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly clock = inject(TimeClock);
  private readonly network = inject(NetworkService);

  /** Outside its ticket, work in progress is opened through the ticket, which only some may see. */
  async screenOf(checklist: Listed, ticketId: string | undefined): Promise<Screen | undefined> {
    const kind = kindOfChecklist(checklist);
    if (kind === 'inProgress' && !ticketId) {
      const params = { ticketId: checklist.ticketId };
      return hasTicketAccess(this.user.find()) ? ['member.tickets.ticket.ticketInfo', params] : undefined;
    }
    const clock = ticketId && kind !== 'result' ? await this.readClock(ticketId) : undefined;
    return ['member.checklists.details.areas', detailParams(checklist, ticketId, clock)];
  }

  private async readClock(taskTypeId: string) {
    // The check-in that was offered on the way here may still be under way.
    await this.clock.settled();
    const { employeeId } = this.user.record;
    const timesheet = await this.timesheets.isCheckedIn({ taskType: 'Ticket', taskTypeId, employeeId });
    const mayStart = hasChecklistRight(this.user.find()) && !this.network.isOfflineApp();
    return { isCheckedIn: !!timesheet?.id, mayStart };
  }
}
