import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

/** One employee assigned to one task or template. */
export interface EmployeeAssignment {
  employeeId: string;
  assignedId: string;
  assignedType: 'Ticket' | 'Inspection' | 'TicketTemplate' | 'InspectionTemplate';
}

type Assigned = Omit<EmployeeAssignment, 'employeeId'>;

@Injectable({ providedIn: 'root' })
export class EmployeeAssignmentsService extends Resource<EmployeeAssignment> {
  constructor() {
    super('Janitorial/EmployeeAssignments', ['employeeId', 'assignedId', 'assignedType']);
  }

  readonly getAssignedEmployees = this.read<
    { assignedId: string; type: Assigned['assignedType'] },
    Pick<EmployeeAssignment, 'employeeId'>[]
  >('getAssignedEmployees');
  readonly removeInactiveEmployees = this.write<Assigned>('removeInactiveEmployees');
  readonly deleteAssignmentsByAssignedId = this.write<Assigned>('deleteAssignmentsByAssignedId');
}
