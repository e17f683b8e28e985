/*
 * Shows the tab bar and the chosen tab of one inspection, and provides the services that the tabs
 * work with. As they are provided by this component, the tabs below it share one instance of each,
 * and a change made in one tab is there in the next. They end with the component.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { RATED_ITEM_PHOTOS } from '@/domain/Images/ratedItemPhotos';
import { ChangedKeys } from './changedKeys';
import { InspectionMail } from './inspectionMail';
import { InspectionSelection } from './inspectionSelection';
import { InspectionRating } from './inspectionRating';
import { InspectionScreenState } from './inspectionScreenState';
import { inspectionTabs } from './inspectionTabs';
import { ratedItemPhotos } from './ratedItemPhotos';

/** The frame around the tabs of one inspection. */
@Component({
  selector: 'sv-inspection-detail',
  template: '<sv-tab-bar [tabs]="tabs" /><ui-view name="inspectionTab" />',
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [TabBar, UIView],
  providers: [
    InspectionScreenState,
    ChangedKeys,
    InspectionMail,
    InspectionSelection,
    InspectionRating,
    { provide: RATED_ITEM_PHOTOS, useFactory: ratedItemPhotos },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionDetailController {
  protected readonly tabs = inspectionTabs(inject(SignedInUser).record);

  constructor() {
    // Everything is read on entry, whichever tab is opened: it is then in the cache when the signal goes.
    inject(InspectionScreenState);
    // Injected for its constructor alone, which starts to listen for assigned staff. If a tab were
    // the first to ask for it, earlier assignments would be missed.
    inject(ChangedKeys);
  }
}
