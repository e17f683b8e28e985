import type { Flag } from '@/wiring/sessionUser';

export interface Employee {
  id: string;
  userId: string;
  /** Former employees stay on record. */
  isActive: Flag;
  /** Whether the employee has a login of the app. */
  isUser: Flag;
  employeeType: string;
  /** One of `employeeColorCodeConst`. */
  colorCode: string | null;
  firstName: string;
  lastName: string;
  title: string | null;
  street: string | null;
  city: string | null;
  state: string | null;
  zip: string | null;
  mobile: string | null;
  /** A second telephone number. */
  other: string | null;
  email: string | null;
  wage: string | null;
  hireDate: string | null;
  lastDay: string | null;
  notes: string | null;
  hasPhoto: Flag;
  /** The number under which the present photo is kept once a new one replaces it. */
  photoNum: string | null;
  /** The employee's id in the accounting package. */
  qbId: string | null;
}

export const employeeFields = [
  'id',
  'userId',
  'isActive',
  'isUser',
  'employeeType',
  'colorCode',
  'firstName',
  'lastName',
  'title',
  'street',
  'city',
  'state',
  'zip',
  'mobile',
  'other',
  'email',
  'wage',
  'hireDate',
  'lastDay',
  'notes',
  'hasPhoto',
  'photoNum',
  'qbId',
] as const satisfies (keyof Employee)[];

/** The server puts the name together as screens show it. */
export interface ListedEmployee extends Employee {
  displayName: string;
}

export type ActiveEmployee = Pick<
  ListedEmployee,
  'id' | 'firstName' | 'lastName' | 'displayName' | 'colorCode' | 'employeeType'
>;

/** How to reach an employee. */
export type EmployeeContact = Pick<ListedEmployee, 'displayName' | 'mobile' | 'email'>;

/** The employee behind a login. */
export type EmployeeOfLogin = Pick<
  Employee,
  'id' | 'userId' | 'firstName' | 'lastName' | 'mobile' | 'email' | 'hasPhoto' | 'photoNum'
>;

/** The only type with full use of the app, and the only one that inspects. */
const fullUseType = 'Staff/Support';

/** "1" for employees who see only schedules and timesheets in the app. */
export const isAppRestricted = (employeeType: string | null | undefined): Flag =>
  employeeType === fullUseType ? '0' : '1';

export const mayInspect = ({ employeeType }: Pick<Employee, 'employeeType'>): boolean =>
  !!employeeType?.toLowerCase().includes(fullUseType.toLowerCase());

/** For a drop-down: people with a login, people without one, former employees. */
export function groupEmployees<T extends Pick<Employee, 'isActive' | 'isUser'>>(employees: T[]) {
  const having = (isActive: Flag, isUser?: Flag) =>
    employees.filter(
      (employee) => String(employee.isActive) === isActive && (!isUser || String(employee.isUser) === isUser),
    );
  return {
    'employees-active-user': having('1', '1'),
    'employees-active-nonuser': having('1', '0'),
    'employees-inactive': having('0'),
  };
}
