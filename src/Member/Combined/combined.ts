import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { AreaContext } from '@/common/Frame/areaContext';

/** Around the screens of a proposal that is made of several bids. */
@Component({
  selector: 'sv-combined',
  template: '<ui-view />',
  styles: ':host { display: contents; }',
  imports: [UIView],
  providers: [AreaContext],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CombinedController {
  /** Asked for now, while the last step of the way back is still the one that led into the area. */
  readonly context = inject(AreaContext);
}
