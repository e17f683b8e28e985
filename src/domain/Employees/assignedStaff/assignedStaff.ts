/*
 * Loads the employees assigned to one ticket or inspection and opens the screens that assign or
 * list them. The task's id and type make up the request, while its status serves only to have the
 * list read again. A second load finds out about the building, and its answer together with the
 * user's rights decides whether contact is offered. Both ways to another screen start with the
 * online check.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { isAppRestricted, isLimitedToBuildings, maySeeEmployees } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { onChange } from '@/common/Utils/onChange';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { byFirstName } from '../assignList';
import { EmployeeAssignmentsService } from '../employeeAssignmentsService';
import { EmployeeName } from '../employeeName/employeeName';

/**
 * The keys are also the values that `taskType` accepts, and they go to the server as the type of
 * the assignment. Another kind of task needs its route here and a type that `EmployeeAssignment`
 * knows.
 */
const assignScreens = {
  Ticket: 'member.tickets.ticket.assign',
  Inspection: 'member.inspections.detail.assign',
} as const;

/** Who does a ticket or an inspection, on its Info tab, with the ways to reach them and to assign others. */
@Component({
  selector: 'sv-assigned-staff',
  templateUrl: './assignedStaff.html',
  styleUrl: './assignedStaff.scss',
  imports: [EmployeeName, Icon, MatButton, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssignedStaff {
  readonly taskId = input.required<string>();
  readonly taskType = input.required<keyof typeof assignScreens>();
  readonly taskNumber = input.required<string | null>();
  /** A reopened task loses its former employees, so a change of status reads the list again. */
  readonly status = input.required<string>();
  /**
   * Off unless the parent turns it on; this class doesn't work out the right to assign.
   */
  readonly mayAssign = input(false);
  /** Where the work is done: whoever may not see that building doesn't get its staff's numbers either. */
  readonly place = input.required<{ customerId: string; customerBuildingId: string | null }>();

  private readonly access = inject(BuildingAccessService);
  private readonly assignments = inject(EmployeeAssignmentsService);
  private readonly history = inject(HistoryService);
  private readonly online = inject(OnlineGuard);
  private readonly user = inject(SignedInUser).record;

  protected readonly staff = new PageLoad(() =>
    this.assignments.getAssignedEmployees({ assignedId: this.taskId(), type: this.taskType() }),
  );
  /**
   * The service is asked only about users limited to certain buildings; for the others the answer
   * is yes without a request.
   */
  private readonly isBuildingAllowed = new PageLoad(async () => {
    if (!isLimitedToBuildings(this.user)) return true;
    const { customerId, customerBuildingId } = this.place();
    const { userAccessId } = this.user;
    return this.access.isBuildingAllowed({ userAccessId, customerId, customerBuildingId });
  });
  /**
   * `!!` counts a missing answer as a no, so contact isn't offered before the building check has
   * said yes.
   */
  protected readonly mayContact = computed(
    () => !isAppRestricted(this.user) && maySeeEmployees(this.user) && !!this.isBuildingAllowed.value(),
  );
  /**
   * Sorts a copy, because `sort` works in place and would reorder the loaded list itself. Without
   * a loaded list this is empty.
   */
  protected readonly shown = computed(() => [...(this.staff.value() ?? [])].sort(byFirstName));

  constructor() {
    // The request for the staff doesn't contain the status, so a new status wouldn't lead to a new
    // reading by itself.
    onChange(this.status, () => void this.staff.reload());
  }

  protected goToAssignEmployees(): void {
    // Assignments are saved by a live request that isn't queued, so the assign screen needs a
    // connection.
    if (!this.online.onlineOrNotice()) return;
    void this.history.go(assignScreens[this.taskType()], {
      assignedId: this.taskId(),
      assignedType: this.taskType(),
      assignedNumber: this.taskNumber(),
      assignedEmployees: this.staff.value() ?? [],
    });
  }

  protected goToEmployeesPage(): void {
    if (!this.online.onlineOrNotice()) return;
    // Hands over the sorted list, so the page needn't ask for these employees again; the task's
    // number becomes its title.
    void this.history.go('member.employees', { employeesList: this.shown(), title: this.taskNumber() });
  }
}
