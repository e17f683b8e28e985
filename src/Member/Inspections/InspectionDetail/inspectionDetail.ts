import { ChangeDetectionStrategy, Component } from '@angular/core';
import { UIView } from '@uirouter/angular';

/** The frame around the tabs of one inspection. */
@Component({
  selector: 'sv-inspection-detail',
  template: '<ui-view name="inspectionTab" />',
  imports: [UIView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionDetailController {}
