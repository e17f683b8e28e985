import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { AreaContext } from '@/common/Frame/areaContext';

/** Around the screens of bids, and those of combined bids. They find what they share in `AreaContext`. */
@Component({
  selector: 'sv-bids',
  template: '<ui-view />',
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [UIView],
  providers: [AreaContext],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BidsController {
  /** Asked for now, while the last step of the way back is still the one that led into the area. */
  readonly context = inject(AreaContext);
}
