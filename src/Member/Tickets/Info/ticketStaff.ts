/*
 * Shows the staff assigned to a ticket that the server knows, and decides whether the user may
 * assign or contact them. The right to assign comes from the user alone. The right to contact also
 * depends on the building, which may take a request, so it can turn true after the card has
 * appeared.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { isAppRestricted, isLimitedToBuildings, maySeeEmployees } from '@/common/Account/rights';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { AssignedStaff } from '@/domain/Employees/assignedStaff/assignedStaff';
import { mayEditSchedule } from '../Ticket/ticketRights';
import { TicketScreenState } from '../Ticket/ticketScreenState';

/** Who works on the ticket. One that is only on the phone has nobody yet. */
@Component({
  selector: 'sv-ticket-staff',
  template: `
    @let shown = ticket();
    @if (shown.id && !shown.localId) {
      <sv-assigned-staff
        class="svCard"
        taskType="Ticket"
        [taskId]="shown.id"
        [taskNumber]="shown.ticketNumber"
        [status]="shown.status"
        [mayAssign]="mayAssign"
        [mayContact]="mayContact()"
      />
    }
  `,
  styles: ':host { display: contents; }',
  imports: [AssignedStaff],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketStaff {
  private readonly state = inject(TicketScreenState);
  private readonly access = inject(BuildingAccessService);
  private readonly user = this.state.user;

  protected readonly ticket = this.state.ticket;
  protected readonly mayAssign = mayEditSchedule(this.user);
  /**
   * Users who aren't limited to buildings are allowed at once, without a request. For the others
   * the server is asked about the ticket's customer and building.
   */
  private readonly isBuildingAllowed = new PageLoad(async () => {
    if (!isLimitedToBuildings(this.user)) return true;
    const { customerId, customerBuildingId } = this.ticket();
    const { userAccessId } = this.user;
    return this.access.isBuildingAllowed({ userAccessId, customerId, customerBuildingId });
  });
  /**
   * All three conditions must hold. Until the building's answer is there its value is empty and
   * counts as no, so contact details aren't offered too early.
   */
  protected readonly mayContact = computed(
    () => !isAppRestricted(this.user) && maySeeEmployees(this.user) && !!this.isBuildingAllowed.value(),
  );
}
