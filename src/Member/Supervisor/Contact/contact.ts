/*
 * Loads the primary supervisor of the signed-in user and hands the entries to the template,
 * together with the function that writes their number. `PageLoad` holds the result and the state
 * of the request, and the header is filled through the tabs that the supervisor screens share.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ContactButtons } from '@/domain/Employees/contactButtons/contactButtons';
import { EmployeeSupervisorService } from '@/domain/Employees/employeeSupervisorService';
import { supervisorNumber } from '@/domain/Employees/supervisor';
import { SupervisorTabs } from '../supervisorTabs';

/** Where staff reach their supervisor. */
@Component({
  selector: 'sv-supervisor-contact',
  templateUrl: './contact.html',
  styleUrl: './contact.scss',
  imports: [ContactButtons, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupervisorContactController {
  private readonly supervisors = inject(EmployeeSupervisorService);
  private readonly userId = inject(SignedInUser).userId;

  /**
   * The fields that it reads stand above it, so they are set whenever `PageLoad` calls it.
   */
  protected readonly entries = new PageLoad(() =>
    this.supervisors.getPrimarySupervisorWithUserId({ userId: this.userId }),
  );
  /**
   * A field, because a template reaches only the members of its class.
   */
  protected readonly formatted = supervisorNumber;

  constructor() {
    inject(SupervisorTabs).fillHeader();
  }
}
