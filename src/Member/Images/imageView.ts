import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { Icon } from '@/common/Widgets/icon/icon';
import { photoNotFound, PlacePhotos, type PlaceId } from '@/domain/Customers/placePhotos';

interface ImageViewParams {
  imageData: { data: string };
  itemId: string;
  type: PlaceId['type'];
  readOnly: boolean | null;
}

/** The photo of a customer or building on the whole screen, where it can be removed. */
@Component({
  selector: 'sv-image-view',
  template: `
    @if (source; as source) {
      <img [src]="source" alt="The building" />
    } @else {
      <p><sv-icon name="broken_image" /> This photo couldn't be loaded</p>
    }
  `,
  styleUrl: './imageView.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageViewController {
  private readonly photos = inject(PlacePhotos);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  private readonly params = { ...inject(UIRouterGlobals).params } as unknown as ImageViewParams;
  protected readonly source =
    this.params.imageData.data === photoNotFound ? null : this.params.imageData.data;

  constructor() {
    inject(PageBackground).svBackgroundClass.set('svBlackBackground');
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true },
      menuOption: this.params.readOnly
        ? {}
        : { innerText: 'Delete', class: 'rightButton', click: () => this.removePhoto() },
    });
  }

  private async removePhoto(): Promise<void> {
    if (!this.online.onlineOrNotice()) return;
    const { type, itemId: id } = this.params;
    await this.saving.run({
      check: () => this.modals.openOkCancelModal('Remove Photo?', 'ImageViewModal').result,
      write: () => this.photos.archive({ type, id }),
      leave: () => this.history.goBack(),
      busyText: 'Deleting',
      failureText: 'The photo could not be removed. Please try again.',
    });
  }
}
