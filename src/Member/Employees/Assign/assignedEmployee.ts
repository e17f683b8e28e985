/*
 * Lists the active employees with a tick for each one assigned to the task, and saves the
 * difference between the ticks and the last known assignments. `load` sets `assignedIds`, the
 * baseline that both the check for unsaved changes and `save` compare with. After a failed save
 * that baseline is in doubt, so the next save first reads the stored assignments again. Ticks
 * change the loaded rows, while search and order affect only what is shown.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { msg } from '@/common/Utils/msg';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { ListRow } from '@/common/Widgets/list/listRow';
import { RowList } from '@/common/Widgets/list/rowList';
import { ListMenu } from '@/common/Widgets/listMenu/listMenu';
import { ListSearch } from '@/common/Widgets/listSearch/listSearch';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { shownRows, type AssignOrder, type AssignRow } from '@/domain/Employees/assignList';
import { mayInspect } from '@/domain/Employees/employee';
import { EmployeeAssignmentsService, type AssignedTask } from '@/domain/Employees/employeeAssignmentsService';
import { EmployeeName } from '@/domain/Employees/employeeName/employeeName';
import { EmployeeService } from '@/domain/Employees/employeeService';

/** Ticks the employees who do a ticket or an inspection. */
@Component({
  selector: 'sv-assigned-employee',
  templateUrl: './assignedEmployee.html',
  styleUrl: './assignedEmployee.scss',
  imports: [EmployeeName, ListMenu, ListRow, ListSearch, MatCheckbox, PageState, RowList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssignedEmployeeController {
  private readonly employees = inject(EmployeeService);
  private readonly assignments = inject(EmployeeAssignmentsService);
  private readonly userId = inject(SignedInUser).userId;
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);
  private readonly events = inject(AppEvents);
  private readonly params = inject(UIRouterGlobals).params;
  private readonly task: AssignedTask = {
    assignedId: this.params['assignedId'] as string,
    assignedType: this.params['assignedType'] as AssignedTask['assignedType'],
  };
  /**
   * Ids that the server was last known to hold. Ticking doesn't change it.
   */
  private assignedIds: string[] = [];
  /** Of a failed save, which the server may have stored. */
  private unconfirmedIds?: string[];

  protected readonly list = new PageLoad(() => this.load());
  protected readonly search = signal('');
  protected readonly isSearching = signal(false);
  protected readonly order = signal<AssignOrder>('Name');
  protected readonly orders = (['Name', 'Color'] as const).map((label) => ({ label }));
  /**
   * Derived from the full list, so a ticked employee whom the search hides keeps the tick and is
   * saved too.
   */
  protected readonly shown = computed(() => shownRows(this.list.value() ?? [], this.search(), this.order()));
  protected readonly rowHeight = { usual: 60, narrow: 60 };
  protected readonly idOf = ({ id }: AssignRow) => id;

  constructor() {
    const frame = inject(MemberFrame);
    frame.fill({
      navigationDisplay: { innerText: 'Cancel', click: () => this.history.goBack() },
      headerContent: { template: msg`${this.params['assignedNumber'] as string}` },
      menuOption: { innerText: 'Save', click: () => this.save() },
      tabSettings: { hideTabs: true },
    });
    // "Save" stays disabled until the list is there. Saving earlier would take the missing list
    // for an empty one and so remove everybody.
    effect(() => frame.fill({ menuOption: { disabled: this.list.value() === undefined } }));
    inject(CheckChangesService).follow(() => this.isChanged());
  }

  /**
   * Replaces the row instead of changing it, so that the signal notifies. The other rows keep
   * their identity.
   */
  protected toggle({ id }: AssignRow): void {
    this.list.value.update((rows) =>
      rows?.map((row) => (row.id === id ? { ...row, checked: !row.checked } : row)),
    );
  }

  /** Not by `assignmentChanges`, which also ends the assignments of former employees. */
  private isChanged(): boolean {
    const rows = this.list.value() ?? [];
    // Compares states, not clicks: ticking an employee and unticking again counts as unchanged.
    return rows.some(({ id, checked }) => checked !== this.assignedIds.includes(id));
  }

  /** Both reads or none: a save that doesn't know who is assigned would assign them again. */
  private async load(): Promise<AssignRow[]> {
    // `Promise.all` rejects if either read fails, so the list stays without a value.
    const [employees, assignedIds] = await Promise.all([
      this.employees.getActiveEmployees({ userId: this.userId }),
      this.readAssigned(),
    ]);
    // Set only after both reads have succeeded, so it matches the rows returned below.
    this.assignedIds = assignedIds;
    const isInspection = this.task.assignedType.startsWith('Inspection');
    // Whoever is assigned already is listed too, or the next save would remove them unseen.
    const offered = employees.filter(
      (employee) => !isInspection || mayInspect(employee) || assignedIds.includes(employee.id),
    );
    return this.assignments.updateActiveEmployeesList(offered, assignedIds);
  }

  /**
   * Shared by the first load and the check after a failed save, so both see the server's state in
   * the same form.
   */
  private async readAssigned(): Promise<string[]> {
    const { assignedId, assignedType } = this.task;
    const assigned = await this.assignments.getAssignedEmployees({ assignedId, type: assignedType });
    return assigned.map(({ employeeId }) => employeeId);
  }

  /** Or the next save would assign them once more. Whoever a colleague has added since then isn't touched. */
  private async learnStored(unconfirmedIds: string[]): Promise<void> {
    // Ids that this screen had loaded or tried to assign. With 1 loaded, 1 and 2 wanted and 3
    // added by a colleague, the server may now hold 1, 2 and 3; the filter keeps 1 and 2, so 3
    // isn't removed as unticked. If 2 was never stored, only 1 is left and 2 is assigned again.
    const known = [...this.assignedIds, ...unconfirmedIds];
    this.assignedIds = (await this.readAssigned()).filter((id) => known.includes(id));
    // Cleared only after the read. If that fails, the ids remain and the next save asks again.
    this.unconfirmedIds = undefined;
  }

  private save(): Promise<void> {
    // Taken once, before the write begins, so the comparison and the note of a failure use the
    // same ids.
    const wanted = this.assignments.getCheckedEmployeesId(this.list.value() ?? []);
    return this.saving.run({
      write: async () => {
        // Must come before the comparison, which would otherwise work with the baseline from
        // before the failure.
        if (this.unconfirmedIds) await this.learnStored(this.unconfirmedIds);
        const result = await this.assignments.compareEmployeeLists(this.assignedIds, wanted, this.task);
        // Keeps all the wanted ids, since a failed outcome doesn't tell here which of them were
        // stored.
        if (result.outcome === 'failed') this.unconfirmedIds = wanted;
        return result;
      },
      // Announces the task itself, so that listeners can tell whose assignments have changed.
      afterWrite: () => this.events.emit('assignedEmployeesUpdated', this.task),
      leave: () => this.history.goBack(),
      failureText: 'The employees could not be assigned. Please try again.',
    });
  }
}
