/*
 * Reads and changes who is assigned to tickets, inspections and their templates, and retires
 * employees. A screen hands over the list before and after editing, and only the difference is
 * sent. Removals go either by task, with its id and type, or by employee. Retiring joins the
 * removals by employee with requests of the employee, bid and login services.
 */
import { inject, Injectable } from '@angular/core';
import { UserAccessService } from '@/common/Account/userAccessService';
import { Resource } from '@/common/Requests/resource';
import type { LiveResult, SaveResult } from '@/common/Requests/saveResult';
import { BidService } from '@/domain/Bids/bidService';
import { assignmentChanges, checkedIds, toAssignList } from './assignList';
import type { ActiveEmployee, EmployeeContact } from './employee';
import { EmployeeService } from './employeeService';

/** One employee assigned to one task or template. */
export interface EmployeeAssignment {
  employeeId: string;
  /**
   * Has a meaning only together with `assignedType`, which tells what kind of record the id
   * belongs to.
   */
  assignedId: string;
  assignedType: 'Ticket' | 'Inspection' | 'TicketTemplate' | 'InspectionTemplate';
}

export type AssignedTask = Omit<EmployeeAssignment, 'employeeId'>;

/** An assignment as the server lists it, with whoever it names. */
export type AssignedEmployee = Pick<EmployeeAssignment, 'employeeId'> &
  Pick<ActiveEmployee, 'firstName' | 'lastName' | 'colorCode'> &
  EmployeeContact & { displayName: string };

@Injectable({ providedIn: 'root' })
export class EmployeeAssignmentsService extends Resource<EmployeeAssignment> {
  private readonly employees = inject(EmployeeService);
  private readonly bids = inject(BidService);
  private readonly logins = inject(UserAccessService);

  constructor() {
    super('Janitorial/EmployeeAssignments', ['employeeId', 'assignedId', 'assignedType']);
  }

  /**
   * The kind of task is called `type` in this request, but `assignedType` in those that save or
   * remove.
   */
  readonly getAssignedEmployees = this.read<
    { assignedId: string; type: AssignedTask['assignedType'] },
    AssignedEmployee[]
  >('getAssignedEmployees');
  /** Never queued: the screens that list these people read them from the server. */
  readonly assignEmployees = this.live<{ toDelete: string[]; toInsert: string[] } & AssignedTask>(
    'assignEmployees',
  );
  readonly removeInactiveEmployees = this.write<AssignedTask>('removeInactiveEmployees', [
    'assignedId',
    'assignedType',
  ]);
  /**
   * Names no employee, so it concerns the task as a whole.
   */
  readonly deleteAssignmentsByAssignedId = this.write<AssignedTask>('deleteAssignmentsByAssignedId', [
    'assignedId',
    'assignedType',
  ]);
  /**
   * This and the next three take an employee and no task. There is one for each `assignedType`, so
   * freeing somebody of all work takes all four, as `markEmployeeInactive` does.
   */
  readonly removeTicketAssignments = this.write<{ employeeId: string }>('removeTicketAssignments', [
    'employeeId',
  ]);
  readonly removeTicketTemplateAssignments = this.write<{ employeeId: string }>(
    'removeTicketTemplateAssignments',
    ['employeeId'],
  );
  readonly removeInspectionAssignments = this.write<{ employeeId: string }>('removeInspectionAssignments', [
    'employeeId',
  ]);
  readonly removeInspectionTemplateAssignments = this.write<{ employeeId: string }>(
    'removeInspectionTemplateAssignments',
    ['employeeId'],
  );

  /**
   * These two work on lists in memory and send nothing: one picks the ids of the ticked rows, the
   * other builds the rows with their ticks.
   */
  readonly getCheckedEmployeesId = checkedIds;
  readonly updateActiveEmployeesList = toAssignList;

  /** Saves the differences between who is assigned and who should be. */
  compareEmployeeLists(
    current: readonly string[],
    wanted: readonly string[],
    { assignedId, assignedType }: AssignedTask,
  ): Promise<LiveResult<unknown>> {
    // With current 1 and 2 and wanted 2 and 3, `toDelete` is 1 and `toInsert` is 3; employee 2
    // isn't mentioned. Equal lists still send a request, with both parts empty.
    return this.assignEmployees({ ...assignmentChanges(current, wanted), assignedId, assignedType });
  }

  /** Retires an employee: no open work and no bids stay behind, and the PIN of the time clock ends. */
  markEmployeeInactive(
    employeeId: string,
    userAccessId: string,
    parentUserAccessId: string,
  ): Promise<SaveResult>[] {
    // Starts seven requests at once and returns their promises without waiting, so there is no
    // order among them and one may fail while others succeed. The caller has to look at each
    // result. Assignments go by the employee's id, but bids and the PIN by the id of the login, so
    // the two mustn't be swapped.
    return [
      this.employees.markEmployeeInactive({ employeeId }),
      this.bids.updateBidAssignments({ parent_userAccessId: parentUserAccessId, userAccessId }),
      this.removeInspectionAssignments({ employeeId }),
      this.removeInspectionTemplateAssignments({ employeeId }),
      this.removeTicketAssignments({ employeeId }),
      this.removeTicketTemplateAssignments({ employeeId }),
      this.logins.clearAltCheckInPin({ userAccessId }),
    ];
  }
}
