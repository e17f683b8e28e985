/*
 * Loads the package that this browser tab last worked on and hands its planned pages to the page
 * viewer. The load first makes the web site return to that combined bid, then asks for the
 * preview, checks the shape of the reply and plans the pages. A failure at any of these steps is
 * shown to the user and also puts the screen in its failed state, where the load can be tried
 * again.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { parseList } from '@/common/Requests/answer';
import { RequestFailure, toFailure } from '@/common/Requests/requestFailure';
import { SitePages } from '@/common/Requests/sitePages';
import { AppEvents } from '@/common/Utils/appEvents';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { SiteBids } from '@/domain/Bids/Opening/siteBids';
import { ProposalPages } from '../../PageFlow/proposalPages';
import { planCombinedPreview, type CombinedPreviewData } from './combinedPages';

/** The proposals of a combined bid as one package: the one that was last worked on in this browser tab. */
@Component({
  selector: 'sv-combined-preview',
  template: `
    @if (load.state() === 'failed') {
      <sv-page-state state="failed" failedText="This proposal couldn't be loaded" (retry)="load.reload()" />
    } @else {
      <sv-proposal-pages [source]="load.value()" [loading]="load.busy()" />
    }
  `,
  styleUrl: './combinedPreview.scss',
  imports: [PageState, ProposalPages],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CombinedPreviewController {
  private readonly pages = inject(SitePages);
  private readonly site = inject(SiteBids);
  private readonly online = inject(OnlineGuard);

  protected readonly load = new PageLoad(() => this.read());

  constructor() {
    const events = inject(AppEvents);
    events.emit('preview', 'To Combined Preview');
    // The counterpart of the event above: listeners would otherwise go on believing that the
    // preview is open.
    inject(DestroyRef).onDestroy(() => events.emit('preview', 'To Other'));
    inject(PageBackground).svBackgroundClass.set('svBlackBackground');
    inject(MemberFrame).fill({
      headerContent: { class: 'basicTitle' },
      navigationDisplay: { displayBack: true },
    });
  }

  private async read() {
    try {
      // This has to come first: the request below names no bid, so the web site answers for the
      // combined bid that it has open.
      if (!(await this.site.returnToCombinedBid()))
        throw new RequestFailure('refused', 0, 'The web site could not open the combined bid');
      const body = { task: 'combinedBidPreview', load: true };
      const text = await this.pages.postJson('/modules/combinedBid/', body);
      const reply = parseList(text);
      // The four parts are the company's name, the page number setting, the members and their
      // order. A reply that isn't a list has no length and ends up here too.
      if (reply?.length !== 4) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply', text);
      // Here, so that a reply with other parts than these counts as failed too.
      return planCombinedPreview(reply as CombinedPreviewData);
    } catch (error) {
      // Shows the failure, whatever its source: `toFailure` also takes the errors thrown while
      // planning.
      this.online.showFailure(toFailure(error), 'failed');
      // Thrown on so that `load` ends as failed. If it were swallowed, the screen would go on as
      // if it had loaded an empty package.
      throw error;
    }
  }
}
