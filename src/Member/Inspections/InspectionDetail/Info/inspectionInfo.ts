/*
 * Feeds the Info tab's template: it reshapes the inspection held in InspectionScreenState for the
 * child widgets, and decides from the user's rights and the inspection's status what can be seen
 * and edited. The component provides its own InspectionChanges, InspectionTicket and TaskClock, so
 * their state begins anew with each instance of the tab. InspectionOnScreen is bound to
 * TASK_ON_SCREEN to answer the clock's questions from the same shared state. Actions that leave
 * the tab go through the ticket or through viewReview.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { hasFullInspectionAccess, isAppRestricted } from '@/common/Account/rights';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { PercentagePipe } from '@/common/Filters/percentagePipe';
import { ScreenSave } from '@/common/Forms/screenSave';
import { Markup } from '@/common/Markup/markup';
import { HistoryService } from '@/common/Navigation/historyService';
import { runOnce } from '@/common/Utils/runOnce';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import { AssignedStaff } from '@/domain/Employees/assignedStaff/assignedStaff';
import { ContactInfo } from '@/domain/Tasks/place/contactInfo';
import { PlaceFacts } from '@/domain/Tasks/place/placeFacts';
import { ScheduleCard } from '@/domain/Tasks/scheduleCard/scheduleCard';
import { StatusChip } from '@/domain/Tasks/statusChip/statusChip';
import type { TaskStatus } from '@/domain/Tasks/task';
import { mayEditSchedule, maySeeAlarm } from '@/domain/Tasks/taskRights';
import { TASK_ON_SCREEN, TaskClock } from '@/domain/TimeClock/taskClock';
import { TaskClockCard } from '@/domain/TimeClock/taskClockCard/taskClockCard';
import { isAtDesk } from '../isAtDesk';
import { fillInspectionHeader } from '../fillInspectionHeader';
import { InspectionScreenState } from '../inspectionScreenState';
import { InspectionEditor } from './Editor/inspectionEditor';
import { StatusDate } from './Editor/statusDate';
import { InspectionChanges } from './inspectionChanges';
import { InspectionOnScreen } from './inspectionOnScreen';
import { InspectionTicket } from './inspectionTicket';

const allStatuses: TaskStatus[] = ['Open', 'Completed', 'Skipped'];

/** The Info tab. */
@Component({
  selector: 'sv-inspection-info',
  templateUrl: './inspectionInfo.html',
  styleUrl: './inspectionInfo.scss',
  imports: [
    AssignedStaff,
    ContactInfo,
    FilterSelect,
    Icon,
    InspectionEditor,
    Markup,
    PageState,
    PlaceFacts,
    PercentagePipe,
    ScheduleCard,
    StatusChip,
    StatusDate,
    TaskClockCard,
  ],
  providers: [
    InspectionChanges,
    InspectionTicket,
    TaskClock,
    { provide: TASK_ON_SCREEN, useClass: InspectionOnScreen },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionInfoController {
  /**
   * Field initializers run from top to bottom, so this has to stand above the fields that read it,
   * such as user and inspection.
   */
  protected readonly state = inject(InspectionScreenState);
  protected readonly changes = inject(InspectionChanges);
  protected readonly ticket = inject(InspectionTicket);
  private readonly customers = inject(ActiveCustomer);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly user = this.state.user;

  protected readonly isAtDesk = isAtDesk();
  private readonly editor = viewChild(InspectionEditor);

  protected readonly inspection = this.state.inspection;
  /**
   * Renames two fields: inspectionStatus becomes status and budgetHours becomes budget. The rest
   * passes through unchanged, and the old names are gone from the result.
   */
  protected readonly scheduled = computed(() => {
    const { inspectionStatus: status, budgetHours: budget, ...inspection } = this.inspection();
    return { ...inspection, status, budget };
  });
  protected readonly isCompleted = computed(() => this.inspection().inspectionStatus === 'Completed');
  /**
   * A completed inspection gets an empty list, so no other status can be picked from it; an open
   * or skipped one gets all three.
   */
  protected readonly statusOptions = computed(() => (this.isCompleted() ? [] : allStatuses));

  /**
   * The order matters: type picks an entry by its position, so each id has to equal its index.
   */
  protected readonly typeOptions = [
    { id: 0, name: 'Standard' },
    { id: 1, name: 'Internal' },
  ] as const;
  /**
   * Number() is needed for a flag that comes as text: '0' would count as true by itself, but
   * Number('0') is 0 and gives Standard. A missing flag becomes NaN and gives Standard too.
   */
  protected readonly type = computed(() => this.typeOptions[Number(this.inspection().isInternal) ? 1 : 0]);

  protected readonly isRestricted = isAppRestricted(this.user);
  /**
   * The rights are worked out once, when the component is built; only values made with computed
   * follow later changes.
   */
  protected readonly mayEdit = hasFullInspectionAccess(this.user) && !this.isRestricted;
  protected readonly editsInPlace = this.isAtDesk && this.mayEdit;
  protected readonly mayAssign = mayEditSchedule(this.user);
  protected readonly showsAlarm = maySeeAlarm(this.user);
  protected readonly showsReview = computed(
    () => this.mayEdit && this.isCompleted() && this.type().name === 'Standard',
  );

  protected readonly openTicket = runOnce(() => this.ticket.open());

  /**
   * Does nothing until the info has brought a customer. That test comes first, so the online check
   * isn't made in vain.
   */
  protected readonly viewReview = runOnce(async () => {
    const customer = this.state.info.value()?.customer;
    if (!customer || !this.online.onlineOrNotice()) return;
    // Two ids cross here: the inspection's own id becomes inspectionId, while id is now the
    // customer's, as the record below needs it.
    const { id: inspectionId, customerId: id } = this.inspection();
    const record = { id, name: customer.name, isProspect: customer.isProspect ?? '0' };
    // The route is given only the inspection's id, so the customer is handed over separately
    // through ActiveCustomer.
    await this.saving.leaveAfter(
      () => this.customers.remember(record),
      () => this.history.go('member.customers.customer.inspections.review', { inspectionId }),
    );
  });

  constructor() {
    // The editor is looked up inside the function because no view child exists yet in the
    // constructor; without an editor the option is undefined.
    fillInspectionHeader({ option: () => this.editor()?.saveOption() });
  }
}
