import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { Icon } from '@/common/Widgets/icon/icon';
import { screenTitle } from './screenTitle';

/** Shown under the state of a screen that isn't built yet. */
@Component({
  selector: 'sv-placeholder',
  template: `
    @if (!frame) {
      <h1>{{ title }}</h1>
    }
    <sv-icon name="schedule" />
    <p>This screen comes with a later version</p>
  `,
  styleUrl: './placeholder.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Placeholder {
  protected readonly frame = inject(MemberFrame, { optional: true });
  protected readonly title = screenTitle(inject(UIRouterGlobals).current.name ?? '');

  constructor() {
    this.frame?.fill({
      headerContent: { template: this.title },
      navigationDisplay: { displayBack: true },
    });
  }
}
