import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { photoNotFound } from '@/domain/Customers/placePhotos';
import { RecordPhoto } from './recordPhoto';

/** Shows the screen's `RecordPhoto`, or a button that adds one. */
@Component({
  selector: 'sv-photo-box',
  templateUrl: './photoBox.html',
  styleUrl: './photoBox.scss',
  imports: [Icon, LoadingCircle],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhotoBox {
  /** Opening may leave the screen, so that is the screen's to do. */
  readonly photoTapped = output<void>();

  protected readonly photo = inject(RecordPhoto);
  protected readonly photoNotFound = photoNotFound;
}
