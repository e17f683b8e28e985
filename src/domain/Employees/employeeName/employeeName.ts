/*
 * Shows the display name and colours the border from a code kept without its "#": `ff0000` becomes
 * `#ff0000`, and without a code no border colour is set here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ListedEmployee } from '../employee';

/** An employee's name, framed in the employee's colour. */
@Component({
  selector: 'sv-employee-name',
  template: `{{ employee().displayName }}`,
  styleUrl: './employeeName.scss',
  host: { '[style.border-color]': "employee().colorCode ? '#' + employee().colorCode : null" },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmployeeName {
  readonly employee = input.required<Pick<ListedEmployee, 'displayName' | 'colorCode'>>();
}
