/*
 * Loads the proposal through `PreviewContent` and derives both the pages and the page break boxes
 * from that one value. Ticking a box replaces the loaded inputs, so pages and boxes follow without
 * a request. App events switch between the two views, and the breaks are saved on the way back
 * from the layout to the preview.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { UIRouterGlobals } from '@uirouter/angular';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { toFailure } from '@/common/Requests/requestFailure';
import { AppEvents } from '@/common/Utils/appEvents';
import { msg } from '@/common/Utils/msg';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ProposalPages } from '../../PageFlow/proposalPages';
import { BidShell } from '../bidShell';
import { pageBreakLists, type PageBreakBox } from './pageBreakLists';
import { PreviewContent } from './previewContent';
import { planPreview, togglePageBreak } from './previewInputs';
import type { PreviewParams } from './previewReply';

/** The bid's proposal as it will be printed. In its layout view the user chooses where pages begin. */
@Component({
  selector: 'sv-preview',
  templateUrl: './preview.html',
  styleUrl: './preview.scss',
  imports: [MatCheckbox, PageState, ProposalPages],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PreviewController {
  private readonly shell = inject(BidShell);
  private readonly content = inject(PreviewContent);
  private readonly online = inject(OnlineGuard);
  /**
   * A copy, since the router changes its own params with the next transition.
   */
  private readonly params = { ...inject(UIRouterGlobals).params } as unknown as PreviewParams;

  protected readonly load = new PageLoad(() => this.read());
  /** False in the layout view. */
  protected readonly preview = signal(true);
  protected readonly saving = signal(false);
  /**
   * Undefined until the proposal is there. The trade's key decides how the specifications are laid
   * out.
   */
  protected readonly source = computed(() => {
    const loaded = this.load.value();
    return loaded && planPreview(loaded.inputs, this.shell.trade.key);
  });
  protected readonly lists = computed(() => {
    const loaded = this.load.value();
    return loaded ? pageBreakLists(loaded.inputs, loaded.hasProposal) : [];
  });

  constructor() {
    const events = inject(AppEvents);
    const destroyed = inject(DestroyRef);
    events.emit('preview', 'To Preview');
    // The header also goes back when the screen is left by a link.
    destroyed.onDestroy(() => events.emit('preview', 'To Other'));
    events.on('showLayout', () => this.preview.set(false), destroyed);
    events.on('showPreview', () => void this.showPreview(), destroyed);

    inject(PageBackground).svBackgroundClass.set('svBlackBackground');
    inject(MemberFrame).fill({
      bottomMenuSettings: { showMenu: false },
      tabSettings: { hideTabs: false },
      menuSettings: { display: true },
      navigationDisplay: { displayBack: true },
      headerContent: { template: msg`${this.shell.bid().primaryBuilding}`, class: 'basicTitle' },
    });
  }

  /**
   * The box carries the arguments itself: [1, 'worktype', 2] flips the second worktype of the
   * third area. `togglePageBreak` returns new inputs and leaves the old ones as they were, which
   * is how the signals notice the change.
   */
  protected toggle({ toggle }: PageBreakBox): void {
    this.load.value.update(
      (loaded) => loaded && { ...loaded, inputs: togglePageBreak(loaded.inputs, ...toggle) },
    );
  }

  /**
   * The failure is shown here and then thrown on. Without the second throw the load would count as
   * done, with undefined as its value.
   */
  private async read() {
    try {
      return await this.content.read(this.shell.trade, this.shell.bid().id, this.params);
    } catch (error) {
      this.online.showFailure(toFailure(error), 'failed');
      throw error;
    }
  }

  /** The page breaks of the proposal's own sections hold only while the screen is open. */
  private async showPreview(): Promise<void> {
    // The view changes before the save, so the user sees the pages at once. A failed save brings a
    // message but leaves the ticks as chosen, and the next switch to the preview sends them again.
    this.preview.set(true);
    const inputs = this.load.value()?.inputs;
    if (!inputs) return;
    this.saving.set(true);
    const result = await this.content.savePageBreaks(this.shell.trade, inputs);
    this.saving.set(false);
    // There is no result at all when the proposal had nothing to save, which is no failure.
    if (result?.outcome === 'failed')
      this.online.showFailure(result.failure, 'The page breaks could not be saved. Please try again.');
  }
}
