/*
 * Shows one page at a time from a list in the route's parameters. The page turner holds the
 * position; the template draws the page there and the frame's header follows it.
 */
import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HighlightPage } from './highlightPage';
import { injectPageTurner } from './injectPageTurner';

/** Pages of a proposal, one at a time. */
@Component({
  selector: 'sv-view-highlight',
  template: `
    @if (turner.pages.at(turner.position()); as page) {
      <sv-highlight-page
        [page]="page"
        [label]="'Page ' + (turner.position() + 1)"
        [hasOthers]="turner.pages.length > 1"
        (turned)="turner.turn($event)"
      />
    }
  `,
  styles: ':host { position: relative; }',
  imports: [HighlightPage],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewHighlightController {
  protected readonly turner = injectPageTurner();

  constructor() {
    const frame = inject(MemberFrame);
    const { pages, position, leave } = this.turner;
    frame.fill({ navigationDisplay: { displayBack: true, click: leave } });
    // The position counts from 0, so the second of five pages reads 2/5. As an effect, it runs
    // again after each turn.
    effect(() => frame.fill({ headerContent: { template: `${position() + 1}/${pages.length}` } }));
  }
}
