import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { SaveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { EmployeeAssignmentsService } from '@/domain/Employees/employeeAssignmentsService';
import type { TaskType } from '../task';

/** What a change of status sets going in other tables. */
@Injectable({ providedIn: 'root' })
export class StatusEffects {
  private readonly assignments = inject(EmployeeAssignmentsService);
  private readonly checklists = inject(ChecklistService);
  private readonly browser = inject(BrowserService);
  private readonly user = inject(SignedInUser);

  /** A reopened task shouldn't wait for people who have left since. Its failure changes nothing. */
  afterReopening(assignedType: TaskType, assignedId: string): void {
    void this.assignments.removeInactiveEmployees({ assignedId, assignedType });
  }

  /** Turns a closed ticket's checklists in progress into results. */
  async closeChecklists(ticketId: string): Promise<SaveResult> {
    const { userId, userAccessId } = this.user;
    const result = await this.checklists.setResultForActiveChecklistsInTicket({ ticketId });
    if (result.outcome === 'saved' && this.browser.isMobileApp()) {
      // Only to refresh the offline cache.
      this.checklists.getChecklistsByUser({ userId, userAccessId }).catch(() => undefined);
    }
    return result;
  }
}
