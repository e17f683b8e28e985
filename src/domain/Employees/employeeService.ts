/*
 * Offers the server's requests about employees as typed functions, made by `read`, `record` and
 * `write` of the base class. Around them stand a few methods that go elsewhere: photos travel
 * through pages of the web site, the employee whose schedule is shown is kept in local storage,
 * and the currency comes from its own service. Grouping and the check for restricted use are plain
 * functions of the employee model, offered here as well.
 */
import { inject, Injectable } from '@angular/core';
import { CurrencyService } from '@/common/Account/Preferences/currencyService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { Resource, type Id } from '@/common/Requests/resource';
import { SitePages } from '@/common/Requests/sitePages';
import { anyRecord } from '@/common/Requests/subject';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { toDataUrl } from '@/domain/Images/toDataUrl';
import { employeeConst } from '@/wiring/storageKeys';
import {
  employeeFields,
  groupEmployees,
  isAppRestricted,
  type ActiveEmployee,
  type Employee,
  type EmployeeContact,
  type EmployeeOfLogin,
  type ListedEmployee,
} from './employee';

/** The people of an account. The app reads them and changes none. */
@Injectable({ providedIn: 'root' })
export class EmployeeService extends Resource<Employee> {
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);
  private readonly storage = inject(LocalStorageService);
  private readonly currencies = inject(CurrencyService);

  constructor() {
    // The list is checked against `Employee` for unknown names only, not for missing ones, so a
    // new field must be added to both.
    super('Janitorial/Employee', employeeFields);
  }

  /** Former employees too. */
  readonly getEmployeesByUserId = this.read<{ userId: string }, ListedEmployee[]>('getEmployeesByUserId');
  /** Whoever has a schedule on the day that many days before today, and the user's own employee. */
  readonly getEmployeesByUserIdBuildingRestricted = this.read<
    { userId: Id; userAccessId: string; dateInt: number },
    ListedEmployee[]
  >('getEmployeesByUserIdBuildingRestricted');
  /** The employee who signs in with this login; nothing when there is none. */
  readonly getEmployeeByUserAccessId = this.record<{ userAccessId: string }, EmployeeOfLogin>(
    'getEmployeeByUserAccessId',
  );
  /**
   * Gives the short form of an employee, which `toAssignList` turns into the rows of the assign
   * list.
   */
  readonly getActiveEmployees = this.read<{ userId: Id; employeeId?: string }, ActiveEmployee[]>(
    'getActiveEmployees',
  );
  readonly getEmployeeName = this.read<{ id: string }, string>('getEmployeeName');
  readonly getEmployeeContactInfo = this.record<{ id: string }, EmployeeContact>('getEmployeeContactInfo');
  /**
   * Sends this one request only. To retire somebody, use the method of the same name in
   * `EmployeeAssignmentsService`, which calls this and also deals with assignments, bids and the
   * PIN.
   */
  readonly markEmployeeInactive = this.write<{ employeeId: string }>('markEmployeeInactive', ['employeeId']);

  // Offered by the server; no screen asks for them yet.
  readonly checkMobileForDuplicates = this.read<object, unknown>('checkMobileForDuplicates');
  /**
   * `object` and `unknown` leave the shapes of the parameters and the reply open, here and in the
   * reads below. A caller has to narrow the reply before using it.
   */
  readonly checkEmailForDuplicates = this.read<object, unknown>('checkEmailForDuplicates');
  readonly getEmployeeByUIdAndName = this.read<object, unknown>('getEmployeeByUIdAndName');
  readonly duplicateMobileMasterUser = this.read<object, unknown>('duplicateMobileMasterUser');
  readonly getEmployeeUsersByUserId = this.read<object, unknown>('getEmployeeUsersByUserId');
  readonly getColorsInUse = this.read<object, unknown>('getColorsInUse');
  readonly getEmployeeInfo = this.read<object, unknown>('getEmployeeInfo');
  readonly getUserCountsInUse = this.read<object, unknown>('getUserCountsInUse');
  readonly getEmployeeType = this.read<object, unknown>('getEmployeeType');
  readonly getEmailByEmployeeId = this.read<object, unknown>('getEmailByEmployeeId');
  readonly getInactiveEmployeesWithTimesheets = this.read<object, unknown>(
    'getInactiveEmployeesWithTimesheets',
  );
  readonly getMasterEmailByUserId = this.read<object, unknown>('getMasterEmailByUserId');
  readonly getEmployeeEmailDataByUserAccessId = this.read<object, unknown>(
    'getEmployeeEmailDataByUserAccessId',
  );
  readonly getDuplicateEmployeeInfo = this.read<object, unknown>('getDuplicateEmployeeInfo');
  readonly employeeHasTimesheetTicketInspection = this.read<object, unknown>(
    'employeeHasTimesheetTicketInspection',
  );
  readonly setEmployeeHasPhoto = this.write<object>('setEmployeeHasPhoto', anyRecord);
  readonly markEmployeeDeleted = this.write<object>('markEmployeeDeleted', anyRecord);

  /**
   * Compares the flags as texts, so 1 and "1" count alike. A former employee lands in the inactive
   * group with or without a login.
   */
  readonly buildEmployeeDropdownList = groupEmployees;
  /**
   * Gives a flag, not a boolean: "0" for the type with full use, "1" for the others and for a
   * missing type. Both texts are truthy, so compare the result with "1".
   */
  readonly isAppRestricted = isAppRestricted;

  /** Whose schedule the schedule screens show; without an id, the user's own. */
  setEmployee(id: string | null | undefined): void {
    // An empty id clears the choice just as null does. The entry is removed rather than emptied,
    // since its absence stands for the user's own schedule.
    if (id) this.storage.set(employeeConst, id);
    else this.storage.remove(employeeConst);
  }

  /** A data URL, or "404". */
  async getImage(imageName: string): Promise<string> {
    // Read at each call, so the request carries the token and account of the moment.
    const { token, userId } = this.user;
    const body = { token, userId, imageName, imageType: 'Employees' };
    // The body holds the token, so the request is marked as secret. A failed request becomes an
    // empty reply instead of a rejection, and when `toDataUrl` has no result the method gives
    // "404". Callers therefore test for that text instead of catching an error.
    const reply = await this.pages.postJson('/images/getImage.php', body, [IS_SECRET]).catch(() => '');
    return toDataUrl(reply) ?? '404';
  }

  /**
   * Has no `catch` of its own, unlike `getImage`: a rejected upload reaches the caller.
   */
  uploadFile(form: FormData): Promise<string> {
    return this.pages.postMultipart('/employees/uploadPhoto.php', form);
  }

  /**
   * The currency request spells its parameter `user_id`, unlike the `userId` of the requests
   * above.
   */
  getCurrencyPref(userId: string) {
    return this.currencies.getCurrency({ user_id: userId });
  }

  /**
   * The names go to the signed-in user, whoever they belong to, so call this only with the user's
   * own employee.
   */
  updateLocalStorage({ firstName, lastName }: Pick<Employee, 'firstName' | 'lastName'>): void {
    this.user.update({ firstName, lastName });
  }
}
