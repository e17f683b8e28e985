import { ChangeDetectionStrategy, Component, inject, input, linkedSignal, output } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { PinchZoom } from '@/common/Widgets/pinchZoom/pinchZoom';

export interface PageImage {
  src: string;
  /** The company's name stands above the picture. */
  showHeader: boolean;
}

/** One page of a proposal on its paper, with the company's name. */
@Component({
  selector: 'sv-highlight-page',
  templateUrl: './highlightPage.html',
  styleUrl: './highlightPage.scss',
  imports: [Icon, PageState, PinchZoom],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HighlightPage {
  readonly page = input.required<PageImage>();
  /** For screen readers. */
  readonly label = input.required<string>();
  readonly hasOthers = input(true);
  /** The number of pages to go on by. */
  readonly turned = output<1 | -1>();

  protected readonly companyName = inject(SignedInUser).record.companyname;
  /** Until another page is shown. */
  protected readonly hasFailed = linkedSignal({ source: this.page, computation: () => false });
}
