/*
 * Offers contact details from one of three sources, decided when the screen opens: employees
 * handed over in the route parameters, the person whose schedule is on show, or the account's
 * active employees. `load` picks the source and `offered` holds its answer. `shown` combines that
 * answer with the user's pick, and the header text follows through an effect, since a name may
 * arrive only after loading.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { isLimitedToBuildings } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { isInside } from '@/common/Navigation/isInside';
import { mailLink } from '@/common/Utils/links';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { escapeMarkup } from '@/common/Utils/msg';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { PhoneFilter } from '@/common/Widgets/phone/phoneFilter';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { openOutside } from '@/device/openOutside';
import { ContactButtons } from '@/domain/Employees/contactButtons/contactButtons';
import type { EmployeeContact } from '@/domain/Employees/employee';
import { EmployeeService } from '@/domain/Employees/employeeService';
import { employeeConst } from '@/wiring/storageKeys';

/**
 * How to reach an employee: one of the account's, one of those that a task or an alert hands over, or the one whose
 * schedule is on show.
 */
@Component({
  selector: 'sv-employees',
  templateUrl: './employees.html',
  styleUrl: './employees.scss',
  imports: [ContactButtons, FilterSelect, Icon, MatButton, PageState, PhoneFilter],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmployeesController {
  private readonly service = inject(EmployeeService);
  private readonly user = inject(SignedInUser).record;
  /**
   * Read once as the screen is built, so a later change of the stored id doesn't change whose
   * contact is loaded here.
   */
  private readonly scheduleOf = inject(LocalStorageService).get(employeeConst);
  private readonly router = inject(UIRouterGlobals);
  /**
   * Doubles as a switch: with a title, `load` takes the employees from the route parameters and
   * asks the service for nothing. Null and an empty text both count as no title.
   */
  private readonly title = this.router.params['title'] as string | null;
  protected readonly isInSchedules = isInside(this.router.current.name, 'member.schedules');

  protected readonly offered = new PageLoad(() => this.load());
  protected readonly picked = signal<EmployeeContact | undefined>(undefined);
  /**
   * A pick wins. Without one, a single offered contact is shown at once, while two or more wait
   * for a choice. Before loading ends the list counts as empty, so nothing is shown.
   */
  protected readonly shown = computed(() => {
    const offered = this.offered.value() ?? [];
    return this.picked() ?? (offered.length === 1 ? offered[0] : undefined);
  });

  constructor() {
    const frame = inject(MemberFrame);
    frame.fill({
      navigationDisplay: {
        selectedTab: 'employees',
        displayBack: !!this.title,
        displayNav: !this.title && !this.isInSchedules,
      },
    });
    // Inside the schedules this reads `shown`, which makes the effect run again once the contact
    // has arrived. A title from the route takes precedence over both names.
    const nameOfPage = () => (this.isInSchedules ? this.shown()?.displayName : 'Employees');
    effect(() => frame.fill({ headerContent: { template: escapeMarkup(this.title ?? nameOfPage()) } }));
  }

  /** The comma lets the mail app take further addresses. */
  protected write(email: string): void {
    openOutside(`${mailLink(email)},`);
  }

  private async load(): Promise<EmployeeContact[]> {
    if (this.title) return (this.router.params['employeesList'] as EmployeeContact[] | null) ?? [];
    if (this.isInSchedules) return this.contactOf(this.scheduleOf ?? this.user.employeeId);
    // The flag is text, so it is compared with '1'; a plain truth test would let '0' through as
    // well.
    const active = (await this.employeesOfAccount()).filter(({ isActive }) => isActive === '1');
    // An account without active employees still gets an entry, namely the signed-in user's own.
    return active.length ? active : this.contactOf(this.user.employeeId);
  }

  private async employeesOfAccount() {
    const { userid: userId, userAccessId, access_employees_read_only } = this.user;
    // Both conditions must hold for the restricted query; a user limited to buildings but without
    // this right set to '1' gets the account-wide one.
    const seesToday = isLimitedToBuildings(this.user) && access_employees_read_only === '1';
    const employees = await (seesToday
      ? this.service.getEmployeesByUserIdBuildingRestricted({ userId, userAccessId, dateInt: 0 })
      : this.service.getEmployeesByUserId({ userId }));
    // An answer that isn't an array becomes an empty list, so that `load` can filter it and then
    // fall back to the user.
    return Array.isArray(employees) ? employees : [];
  }

  /**
   * Wraps the one contact in a list to match the other sources. No contact gives an empty list,
   * which leaves `shown` undefined.
   */
  private async contactOf(id: string): Promise<EmployeeContact[]> {
    const contact = await this.service.getEmployeeContactInfo({ id });
    return contact ? [contact] : [];
  }
}
