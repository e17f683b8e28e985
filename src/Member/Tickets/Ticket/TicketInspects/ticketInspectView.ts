/*
 * Shows the inspect handed over by the list and leads from an item to its photos. It loads nothing
 * itself: the route parameter is its one source of data, so it must be opened with that parameter
 * set.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { DeficientInspect, DeficientItem } from '@/domain/Inspections/deficiencies';
import { colorOf } from '@/domain/Inspections/rating';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { fillTicketHeader } from '../fillTicketHeader';
import { TicketTools } from '../tools/ticketTools';

/** The deficient items of one inspect. */
@Component({
  selector: 'sv-ticket-inspect-view',
  templateUrl: './ticketInspectView.html',
  styleUrls: ['../tab.scss', './ticketInspectView.scss'],
  imports: [Icon, NgTemplateOutlet, PageState, TicketTools],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketInspectViewController {
  private readonly history = inject(HistoryService);

  /**
   * Taken once from the route and cast without a check. The title below reads from it directly, so
   * null isn't allowed here.
   */
  protected readonly inspect = inject(UIRouterGlobals).params['selectedInspect'] as DeficientInspect;
  protected readonly language = inject(ListTranslations).shownLanguage('inspectionTranslate');
  /**
   * A template can reach members of its class but not imports, hence this field.
   */
  protected readonly colorOf = colorOf;

  constructor() {
    fillTicketHeader({ title: () => this.inspect.name ?? '' });
  }

  protected showPhotos({ id, images }: DeficientItem): void {
    // The status is fixed rather than taken from the inspect, and the images travel with the call.
    void this.history.go('member.inspectImageGallery', {
      inspectItemId: id,
      inspectionStatus: 'Completed',
      imageList: images,
    });
  }
}
