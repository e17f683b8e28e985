/*
 * Lets the user pick an employee, a group of unassigned tasks, or a customer's building, and
 * closes the dialog with a `ScheduleChoice`. `kind` says which of two `PageLoad`s is current, and
 * computed groups turn their values into lists. Both ways of choosing end in `handle.close`, which
 * carries the result to whoever opened the dialog.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { isLimitedToBuildings } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { customerGroups } from '@/domain/Customers/customerList';
import { CustomerService } from '@/domain/Customers/customerService';
import { EmployeeService } from '@/domain/Employees/employeeService';
import {
  customerSelection,
  employeeSelection,
  type CustomFilters,
  type ScheduleSelection,
} from '@/domain/Schedules/scheduleSelection';

export interface ScheduleSelectData {
  /** Whole days from the selected day to today; negative for a day ahead. */
  dateDiff: number;
}

/**
 * Only `chooseCustomer` fills in a name; choices of employees and unassigned tasks come without
 * one.
 */
export interface ScheduleChoice {
  selection: ScheduleSelection;
  /** Of a customer or of one of its buildings. */
  customerName?: string;
}

/**
 * Either `id` or `customFilters` is expected. `chooseEmployee` looks at `customFilters` first.
 */
interface EmployeeChoice {
  displayName: string;
  id?: string;
  /** In place of an employee. */
  customFilters?: CustomFilters;
}

/**
 * `as const` keeps "Today" and "Unscheduled" as literal types instead of plain text. The schedule
 * list compares `statusSelect` with these exact words to hide one of its parts.
 */
const customEntries = (
  [
    ['unassigned today', 'Today'],
    ['unassigned & unscheduled', 'Unscheduled'],
  ] as const
).map(([label, statusSelect]): EmployeeChoice => ({
  displayName: label,
  customFilters: { label, employeeFilter: 'unassigned', statusSelect },
}));

/** Open it with `ScheduleSelectDialog`. */
@Component({
  selector: 'sv-schedule-select',
  templateUrl: './scheduleSelect.html',
  imports: [FilterSelect, MatButton, MatRadioButton, MatRadioGroup],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleSelectModalController {
  protected readonly handle = inject<DialogHandle<ScheduleChoice>>(DialogHandle);
  private readonly data = inject(DIALOG_DATA) as ScheduleSelectData;
  private readonly user = inject(SignedInUser).record;
  private readonly employeeService = inject(EmployeeService);
  private readonly customerService = inject(CustomerService);

  protected readonly kind = signal<'Employee' | 'Customer'>('Employee');
  protected readonly employees = new PageLoad(() => this.readEmployees());
  protected readonly customers = new PageLoad(() =>
    this.customerService.getCustomerBuildingsByAccessAndFilters({}, 'own'),
  );
  /**
   * Returns the load itself and not its value, so its state can be followed too.
   */
  protected readonly current = computed(() => (this.kind() === 'Employee' ? this.employees : this.customers));
  /**
   * The fixed entries are there from the start; the employees' group stays empty until their read
   * has a value.
   */
  protected readonly employeeGroups = computed(() => [
    { name: '', items: customEntries },
    { name: 'employees', items: this.employees.value() ?? [] },
  ]);
  /**
   * The keys name the groups to be made; before the customers are read they are made from an empty
   * list.
   */
  protected readonly customerGroups = computed(() =>
    customerGroups(this.customers.value() ?? [], [
      'commercial-active',
      'commercial-inactive',
      'residential-active',
      'residential-inactive',
    ]),
  );

  /**
   * An entry with neither field leaves the dialog open.
   */
  protected chooseEmployee({ id, customFilters }: EmployeeChoice): void {
    if (customFilters) this.handle.close({ selection: { filters: {}, customFilters } });
    else if (id) this.handle.close({ selection: employeeSelection(id) });
  }

  /**
   * `buildingName` goes out as `customerName`, the text that the schedule list passes to the
   * context along with the selection.
   */
  protected chooseCustomer({ id, buildingId, buildingName }: CustomerBuildingEntry): void {
    this.handle.close({ selection: customerSelection(id, buildingId), customerName: buildingName });
  }

  /** The user's own employee first. */
  private async readEmployees(): Promise<EmployeeChoice[]> {
    const { userid, userAccessId, employeeId } = this.user;
    const userId = Number(userid);
    // A user limited to buildings gets employees for the selected day, hence `dateInt`. The other
    // read doesn't depend on the day.
    const rows = isLimitedToBuildings(this.user)
      ? await this.employeeService.getEmployeesByUserIdBuildingRestricted({
          userId,
          userAccessId,
          dateInt: this.data.dateDiff,
        })
      : await this.employeeService.getActiveEmployees({ userId, employeeId });
    const isOwn = ({ id }: { id: string }) => sameText(id, employeeId);
    // The two filters split the rows without loss and keep their order. If the user's own employee
    // isn't among them, the list is simply unchanged.
    return [...rows.filter(isOwn), ...rows.filter((row) => !isOwn(row))];
  }
}
