import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { FollowUpLists } from './followUpLists';

/** Around the two lists of follow-ups. They find what they share in `FollowUpLists`. */
@Component({
  selector: 'sv-follow-up-lists',
  template: '<ui-view />',
  styles: ':host { display: flex; flex: 1 1 0; flex-direction: column; min-height: 0; }',
  imports: [UIView],
  providers: [FollowUpLists],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FollowUpListsController {}
