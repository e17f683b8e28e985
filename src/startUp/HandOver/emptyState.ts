import { afterNextRender, ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { HandOver } from './handOver';

/** The app rests here while a page of the web site is open over it. */
@Component({
  selector: 'sv-empty-state',
  template: '<div id="emptyState"><sv-loading-circle loading /></div>',
  styleUrl: './emptyState.scss',
  imports: [LoadingCircle],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmptyStateController {
  constructor() {
    inject(PageBackground).svBackgroundClass.set('svBlueBackground');
    const handOver = inject(HandOver);
    afterNextRender(() => void handOver.returnAfterReload());
  }
}
