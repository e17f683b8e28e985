/*
 * Frames the open area with a tab bar, a page state or notice, and the router's view below them.
 * While there is no data, the page state stands in, with a retry that reloads; after that the
 * notice about queued work shows, except during editing, which hides the tabs as well.
 * `AreaOptions` and its reader are provided here, so each frame has its own pair, which ends with
 * it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { AreaOptions } from './areaOptions';
import { AreaOptionsReader } from './areaOptionsReader';

/** The frame around the options of one janitorial area or one layout. Its tabs find their data in `AreaOptions`. */
@Component({
  selector: 'sv-options-view-jan',
  template: `
    @if (options.area.isJanitorial) {
      <sv-tab-bar [tabs]="areaOptionsTabs" [settings]="{ hideTabs: options.isEditing() }" />
    }
    @if (!options.data()) {
      <sv-page-state
        [state]="options.state()"
        [emptyText]="noMeasurementsMessage"
        failedText="Failed to load data"
        (retry)="options.load.reload()"
      />
    } @else if (options.notice() && !options.isEditing()) {
      <div class="svPage">
        <p class="waiting" role="status">{{ options.notice() }}</p>
      </div>
    }
    <ui-view />
  `,
  styleUrl: './optionsViewJan.scss',
  imports: [PageState, TabBar, UIView],
  providers: [AreaOptions, AreaOptionsReader],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsViewJanController {
  protected readonly options = inject(AreaOptions);

  /**
   * Field initialisers run from top to bottom: `options` must stand above this, and this above the
   * two fields that read it.
   */
  private readonly kind = this.options.area.kind;
  protected readonly noMeasurementsMessage =
    this.kind === 'stairwells' ? 'No information entered' : 'No measurements entered';
  /**
   * Only a day porter area is denied the Items tab.
   */
  protected readonly areaOptionsTabs: TabMenuTab[] = [
    { title: 'Tasks', state: 'member.bids.bid.optionsViewJan.tasks', hasAccess: true },
    { title: 'Items', state: 'member.bids.bid.optionsViewJan.items', hasAccess: this.kind !== 'dayPorter' },
    { title: 'Other', state: 'member.bids.bid.optionsViewJan.other', hasAccess: true },
  ];
}
