/*
 * Declares the employee list as a page of its own and below the schedules, and shares the
 * assignment page with other state tables.
 */
import { needs } from './needs';
import { blank, screen, type LoadScreen, type ScreenState, type StateTable } from './screen';

const employees: LoadScreen = async () =>
  (await import('@/Member/Employees/Contacts/employees')).EmployeesController;

/** A page below a ticket and below an inspection. */
export const assign: LoadScreen = async () =>
  (await import('@/Member/Employees/Assign/assignedEmployee')).AssignedEmployeeController;
/**
 * Spread or pass it along with the page: without an assignedId the hook sends the user back.
 */
export const assignState: ScreenState = {
  params: blank('assignedId', 'assignedType', 'assignedNumber', 'assignedEmployees'),
  onEnter: needs('assignedId'),
};

export const employeeStates = {
  'member.employees': screen('/employees', employees, { params: blank('employeesList', 'title') }),
  'member.schedules.employees': screen('/employees', employees),
} satisfies StateTable;
