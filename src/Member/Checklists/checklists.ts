import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';

/** Around the screens of checklists: of all, of one customer's and of one ticket's. They find the user here. */
@Component({
  selector: 'sv-checklists',
  template: '<ui-view />',
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [UIView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistsCtrl {
  readonly user = inject(SignedInUser).record;
  readonly userId = this.user.userid;
}
