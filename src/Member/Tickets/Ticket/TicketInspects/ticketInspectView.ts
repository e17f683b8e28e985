import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { runOnce } from '@/common/Utils/runOnce';
import { Icon } from '@/common/Widgets/icon/icon';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ImageScreens } from '@/domain/Images/imageScreens';
import { ImageService } from '@/domain/Images/imageService';
import type { DeficientInspect, DeficientItem } from '@/domain/Inspections/deficiencies';
import { colorOf } from '@/domain/Inspections/rating';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { fillTicketHeader } from '../ticketHeader';
import { TicketTools } from '../tools/ticketTools';

/** The deficient items of one inspect. */
@Component({
  selector: 'sv-ticket-inspect-view',
  templateUrl: './ticketInspectView.html',
  styleUrls: ['../tab.scss', './ticketInspectView.scss'],
  imports: [Icon, LoadingCircle, NgTemplateOutlet, PageState, TicketTools],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketInspectViewController {
  private readonly images = inject(ImageService);
  private readonly screens = inject(ImageScreens);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly screen = inject(DestroyRef);

  protected readonly inspect = inject(UIRouterGlobals).params['selectedInspect'] as DeficientInspect;
  protected readonly language = inject(ListTranslations).shownLanguage('inspectionTranslate');
  protected readonly colorOf = colorOf;

  constructor() {
    fillTicketHeader({ title: () => this.inspect.name ?? '' });
  }

  protected readonly showPhotos = runOnce(async ({ id, images }: DeficientItem) => {
    const found = await this.images.getImageData(id, images, 'Inspects');
    if (this.screen.destroyed) return;
    const slides = images.flatMap(({ name }) => found.filter(({ imageName }) => imageName === name));
    if (slides.length) await this.screens.openSlideshow(slides.map(({ data }) => ({ src: data })));
    else if (this.online.onlineOrNotice()) this.modals.openErrorModal('The photos could not be loaded');
  });
}
