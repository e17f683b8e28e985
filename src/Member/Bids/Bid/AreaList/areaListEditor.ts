/*
 * Shows the store's areas and passes the user's changes on to it. The changing model is the switch
 * between looking and editing: the header is filled from it, and the header's button flips it.
 * Adding goes through a dialog and ends in a reload of the store's list. Reordering is left to the
 * store, after which the focus goes back to where it was. A sync causes a new read only if adds
 * were waiting for it.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  Injector,
  input,
  model,
  output,
} from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { runOnce } from '@/common/Utils/runOnce';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { SortableList } from '@/common/Widgets/sortableList/sortableList';
import { SortableRow } from '@/common/Widgets/sortableList/sortableRow';
import { areaIdOf, areaNameOf } from '@/domain/Bids/Areas/bidAreas';
import type { BidArea } from '@/domain/Bids/Records/bidArea';
import { areaOptionsOf } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';
import { listHeader } from '../Measuring/viewHeaders';
import { AddAreaDialog } from '../modals/optionsAddModal/addAreaDialog';
import { RenameButton } from '../renameButton';
import { AreaListStore } from './areaListStore';
import { areaTitleOf } from './areaTitleOf';

/** The list of areas in a bid's options, with its header. In change mode it adds, renames, deletes and reorders. */
@Component({
  selector: 'sv-area-list-editor',
  templateUrl: './areaListEditor.html',
  styleUrl: './areaListEditor.scss',
  imports: [Icon, MatButton, MatIconButton, PageState, RenameButton, SortableList, SortableRow],
  providers: [AreaListStore],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreaListEditor {
  readonly isResidential = input(false);
  readonly changing = model(false);
  readonly opened = output<BidArea>();

  protected readonly store = inject(AreaListStore);
  private readonly shell = inject(BidShell);
  private readonly addDialog = inject(AddAreaDialog);
  private readonly saving = inject(ScreenSave);
  private readonly injector = inject(Injector);

  private readonly trade = this.shell.trade;
  protected readonly noun = this.store.hasLayouts ? 'layouts' : 'areas';
  protected readonly idOf = (area: BidArea) => areaIdOf(this.trade, area);
  protected readonly nameOf = (area: BidArea) => areaNameOf(this.trade, area);
  /**
   * The test is by name and not by id, so whatever areaNameOf() returns for the area decides
   * whether it can be dragged.
   */
  protected readonly mayMove = (area: BidArea) =>
    !areaOptionsOf(this.trade).fixedNames.includes(this.nameOf(area));

  constructor() {
    const frame = inject(MemberFrame);
    frame.fill(listHeader('Options'));
    const toggle = () => this.changing.update((changing) => !changing);
    // Reads changing, so a flip by the header's button or by a parent through the model fills the
    // header again: 'Done' without a back button, or 'Change' with one.
    effect(() =>
      frame.fill({
        navigationDisplay: { displayBack: !this.changing() },
        menuOption: { innerText: this.changing() ? 'Done' : 'Change', click: toggle },
      }),
    );
    // With two ids waiting the length is 2 and the list is read again, which also sets the waiting
    // ids anew. With none the reload is skipped.
    afterSync(() => {
      if (this.store.waitingAdds().length) void this.store.load.reload();
    });
  }

  protected changeNameOf(area: BidArea): string {
    // The pinned areas are found by identity, so the area must be an object from the store's
    // current list. A copy of a pinned area would get its ordinary name.
    return this.store.pinned().includes(area) ? areaTitleOf(area) : this.nameOf(area);
  }

  /** The save's cover takes the focus from the handle, whose arrow keys would then move a row only once. */
  protected async reorder(areas: readonly BidArea[]): Promise<void> {
    // Read before the first await, as later the active element would be another one.
    const focused = document.activeElement as HTMLElement | null;
    await this.store.reorder(areas);
    // Waits for the next render, so that the moved row is in its place when it gets the focus. The
    // injector is passed because there is no injection context left after an await.
    afterNextRender(() => focused?.focus({ preventScroll: true }), { injector: this.injector });
  }

  protected readonly add = runOnce(async () => {
    const result = await this.addDialog.open({
      trade: this.trade,
      bidInfo: this.shell.bid(),
      hasDayPorter: !!this.store.dayPorter(),
      hasOtherRequirements: this.store.hasOtherRequirements(),
      isResidential: this.isResidential(),
    });
    // An object as result is a change to the bid and goes to the shell first. It then also passes
    // the next test, so the list is reloaded, as with any other truthy result. A falsy result does
    // neither.
    if (typeof result === 'object') this.shell.update(result);
    if (result)
      await this.saving.leaveAfter(
        () => this.store.load.reload(),
        () => undefined,
      );
  });
}
