import { svMultiColumnSearchFilter } from '@/common/Lists/rowSearch';
import { employeeColorCodeConst } from '@/wiring/employeeColorCodeConst';
import type { ActiveEmployee } from './employee';

/** An employee in the list that people are assigned from. */
export interface AssignRow extends ActiveEmployee {
  checked: boolean;
  /** The place of the employee's colour in the order of colours; -1 for a colour that isn't among them. */
  colorIndex: number;
}

export type AssignOrder = 'Name' | 'Color';

export function toAssignList(
  employees: readonly ActiveEmployee[],
  assignedIds: readonly string[],
): AssignRow[] {
  return employees.map((employee) => ({
    ...employee,
    checked: assignedIds.includes(employee.id),
    colorIndex: employeeColorCodeConst.indexOf(employee.colorCode),
  }));
}

export const checkedIds = (rows: readonly AssignRow[]): string[] =>
  rows.filter(({ checked }) => checked).map(({ id }) => id);

/** What a save sends: only the differences, so that a colleague's change of another employee stays. */
export function assignmentChanges(current: readonly string[], wanted: readonly string[]) {
  return {
    toDelete: current.filter((id) => !wanted.includes(id)),
    toInsert: wanted.filter((id) => !current.includes(id)),
  };
}

const compareTexts = (a: string | null, b: string | null) =>
  (a ?? '').localeCompare(b ?? '', undefined, { sensitivity: 'accent' });

export const byFirstName = (
  a: Pick<ActiveEmployee, 'firstName' | 'lastName'>,
  b: Pick<ActiveEmployee, 'firstName' | 'lastName'>,
): number => compareTexts(a.firstName, b.firstName) || compareTexts(a.lastName, b.lastName);

export function shownRows(rows: readonly AssignRow[], search: string, order: AssignOrder): AssignRow[] {
  return svMultiColumnSearchFilter(rows, ['displayName'], search).toSorted(
    (a, b) => (order === 'Color' ? a.colorIndex - b.colorIndex : 0) || byFirstName(a, b),
  );
}
