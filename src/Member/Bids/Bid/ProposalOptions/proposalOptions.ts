/*
 * Shows the proposal's sections and passes the user's taps, moves and switches on to a store that
 * this component provides for itself. Its state is derived by signals from the store's loaded
 * value, so a save or a fresh answer changes the view without being copied here. What remains here
 * concerns the screen: the header and its menu button, the focus after a move, the position of the
 * switch and the way back.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  Injector,
} from '@angular/core';
import { MatSlideToggle } from '@angular/material/slide-toggle';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { SortableList } from '@/common/Widgets/sortableList/sortableList';
import { SortableRow } from '@/common/Widgets/sortableList/sortableRow';
import { isOne } from '@/domain/Bids/Proposals/flags';
import { BidShell } from '../bidShell';
import { listHeader } from '../Measuring/viewHeaders';
import { RenameButton } from '../renameButton';
import {
  headingOf,
  mayPutSectionAt,
  type CustomSectionEntry,
  type ProposalSectionEntry,
} from './optionsData';
import { ProposalOptionsStore } from './proposalOptionsStore';

/** Names and orders the sections of a bid's proposal, and switches its page numbers. */
@Component({
  selector: 'sv-proposal-options',
  templateUrl: './proposalOptions.html',
  styleUrl: './proposalOptions.scss',
  imports: [Icon, MatSlideToggle, PageState, RenameButton, SortableList, SortableRow],
  providers: [ProposalOptionsStore],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProposalOptionsController {
  protected readonly store = inject(ProposalOptionsStore);
  private readonly shell = inject(BidShell);
  private readonly history = inject(HistoryService);
  private readonly injector = inject(Injector);

  protected readonly options = computed(() => this.store.load.value());
  protected readonly isOrdering = computed(() => this.options()?.orderSwitch === 'Y');
  protected readonly pageNumbers = computed(() => this.options()?.record.user_proposals__cb_pagenumbers);

  /**
   * A template reaches only members of its class, so the shared functions are repeated as fields.
   */
  protected readonly headingOf = headingOf;
  protected readonly nameOf = (entry: ProposalSectionEntry) => entry.section_name;
  protected readonly idOf = (entry: { id: number }) => entry.id;
  protected readonly mayMove = (entry: ProposalSectionEntry) => isOne(entry.isMoveable);
  protected readonly mayRename = (entry: ProposalSectionEntry) => isOne(entry.isRenameable);
  /**
   * Takes an index counted from zero, so the first place open to a section is the third in the
   * list.
   */
  protected readonly mayPutSectionAt = mayPutSectionAt;

  constructor() {
    const frame = inject(MemberFrame);
    frame.fill({ ...listHeader('Options', () => this.goBack()), bottomMenuSettings: { showMenu: false } });
    effect(() => {
      // Without an answer there is no mode to name, so the button waits for the first one.
      if (!this.options()) return;
      // Read here and not in the click, so that the effect runs again when the mode changes, and
      // the click acts on the mode that its label shows.
      const isOrdering = this.isOrdering();
      const click = () => this.store.changeOptions(isOrdering);
      frame.fill({ menuOption: { innerText: isOrdering ? 'Done' : 'Change', click } });
    });
  }

  protected sectionMoved(sections: readonly ProposalSectionEntry[]): Promise<void> {
    return this.keepFocus(() => this.store.sectionMoved(sections));
  }

  protected customMoved(sections: readonly CustomSectionEntry[]): Promise<void> {
    return this.keepFocus(() => this.store.customMoved(sections));
  }

  /** After a failure the switch goes back to what holds. */
  protected async togglePageNum(toggle: MatSlideToggle): Promise<void> {
    // The store turns a failed save into a dialog and still resolves, so the next line runs either
    // way. If the record stays at "Y" after the user has switched off, checked becomes true again.
    await this.store.togglePageNum();
    toggle.checked = this.pageNumbers() === 'Y';
  }

  /** The save's cover takes the focus from the handle, whose arrow keys would then move a row only once. */
  private async keepFocus(save: () => Promise<void>): Promise<void> {
    // Must be read before the save starts, while the moved handle still has the focus.
    const focused = document.activeElement as HTMLElement | null;
    await save();
    // Waits for a render, as the moved row must be in place first. The injector is passed along
    // because no injection context is left after an await. Without preventScroll the browser could
    // scroll the page to the handle.
    afterNextRender(() => focused?.focus({ preventScroll: true }), { injector: this.injector });
  }

  /** A page of the web site leads here, and not every way to that page has recorded the screen that it began on. */
  private goBack(): Promise<void> {
    const { proposalState } = this.shell.trade.screens;
    // Stepping back is right only if the newest entry is a proposal screen, the trade's own or the
    // combined one. With any other entry, or an empty history, the trade's proposal screen is
    // opened by name.
    const last = this.history.getHistory().at(-1)?.name;
    if (last === proposalState || last === 'member.combined.proposal') return this.history.goBack();
    return this.history.goToNoHistory(proposalState);
  }
}
