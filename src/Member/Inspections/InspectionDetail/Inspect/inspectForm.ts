/*
 * Shows the items of the selected inspect and, while the inspection is open, lets the user rate,
 * rename, save or delete it. Choices go to the draft in InspectionSelection, and levelIdOf lays
 * that draft over the saved levels. The header's title and the draft's name are kept equal by two
 * effects that share one variable. Saving and deleting both hand ScreenSave their steps: a check,
 * the write, and the way back. The selected itemId lets the form find its place again after the
 * user has been to a note or the photos.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  untracked,
} from '@angular/core';
import { hasFullInspectionAccess, hasInspectionAccess } from '@/common/Account/rights';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { byPrintOrder } from '@/common/Lists/joinRows';
import { HistoryService } from '@/common/Navigation/historyService';
import { goneText } from '@/common/Requests/requestFailure';
import { BrowserService } from '@/common/Utils/browserService';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { ShownItem } from '@/domain/Inspections/rating';
import { fillInspectionHeader } from '../fillInspectionHeader';
import { InspectionSelection } from '../inspectionSelection';
import { InspectionRating, ratingFailureText } from '../inspectionRating';
import { InspectionScreenState } from '../inspectionScreenState';
import { needSelection } from '../needSelection';
import { ItemCard } from './itemCard/itemCard';

/** One inspect: each item with its levels, of which one tap chooses one. "Save" saves them all. */
@Component({
  selector: 'sv-inspect-form',
  templateUrl: './inspectForm.html',
  styleUrl: './inspectForm.scss',
  imports: [ItemCard, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectFormController {
  private readonly state = inject(InspectionScreenState);
  private readonly selection = inject(InspectionSelection);
  private readonly rating = inject(InspectionRating);
  private readonly frame = inject(MemberFrame);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);

  protected readonly load = this.state.areas;
  /**
   * Read once, not as a signal: the constructor chooses between the two headers by it, and the
   * rights below build on it.
   */
  protected readonly isOpen = this.state.inspection().inspectionStatus === 'Open';
  protected readonly mayWriteNotes = this.isOpen && hasInspectionAccess(this.state.user);
  protected readonly mayTakePhotos = this.mayWriteNotes && inject(BrowserService).isMobileApp();
  /**
   * Tells an inspect without items from one that is no longer found.
   */
  protected readonly emptyText = computed(() =>
    this.state.selectedInspect() ? 'This area has no items to rate' : goneText,
  );
  protected readonly items = computed(() => byPrintOrder(this.state.selectedInspect()?.inspectItems ?? []));

  constructor() {
    needSelection(() => !!this.state.editedInspect());
    if (this.isOpen) this.fillEditHeader();
    else fillInspectionHeader({ title: () => this.state.selectedInspect()?.name ?? '' });
    this.returnToItem();
  }

  /** Apart from the item, so that a tap draws only its own card anew. */
  protected levelIdOf({ itemId, ratingLevelsId }: ShownItem): string | null {
    // undefined means that the draft says nothing about this item, while null is a real choice,
    // N/A. With a saved level '7', a draft entry of null gives null, and no entry gives '7'. The
    // ?? operator would wrongly turn the null back into '7'.
    const chosen = this.isOpen ? this.selection.draft()?.levels[itemId] : undefined;
    return chosen === undefined ? ratingLevelsId : chosen;
  }

  protected changeRatingLevel({ itemId }: ShownItem, levelId: string | null): void {
    this.selection.rate(itemId, levelId);
  }

  protected editComment(item: ShownItem): void {
    // Selected before leaving, so that returnToItem can scroll to this card when the form is built
    // again.
    this.select(item);
    const { id, localId, comment } = item;
    void this.history.go('member.inspections.detail.comment', { id, localId, type: 'Inspects', comment });
  }

  protected openImageGallery(item: ShownItem): void {
    this.select(item);
    const { id, inspectionStatus } = this.state.inspection();
    // Each image's localId is passed under the name localImageId, which keeps it apart from the
    // item's own localInspectItemId.
    void this.history.go('member.inspections.detail.inspectImageGallery', {
      inspectItemId: item.id,
      localInspectItemId: item.localId,
      allowCapture: this.mayTakePhotos,
      inspectionId: id,
      inspectionStatus,
      imageList: item.images.map(({ localId, ...image }) => ({ ...image, localImageId: localId })),
    });
  }

  private select({ itemId }: ShownItem): void {
    // Adds the item to the selection and keeps the area and inspect already in it.
    this.state.selected.update((selected) => ({ ...selected, itemId }));
  }

  private fillEditHeader(): void {
    // A function, so that it is evaluated inside the effect below and the button follows the
    // signals read there.
    const mayDelete = () => hasFullInspectionAccess(this.state.user) || this.state.startedInspection();
    this.frame.fill({
      headerContent: { type: 'input' },
      menuOption: { innerText: 'Save', class: 'rightText wayBack', click: () => this.save() },
      tabSettings: { hideTabs: true },
    });
    effect(() => {
      const remove = { innerText: 'Delete', class: 'leftText noWayBack', click: () => this.deleteInspect() };
      // Without the right, an empty button is filled in, so that a Delete set by an earlier run
      // doesn't stay.
      this.frame.fill({ navigationDisplay: mayDelete() ? remove : { innerText: '', click: undefined } });
    });

    const screen = this.frame.screenNumber();
    // The name that title and draft last agreed on; it keeps the two effects from answering each
    // other. When 'Lobby' loads, the first effect sets shown and the title, and the second sees
    // the same name and stops. When the user types 'Lobby 2', the second sets shown and changes
    // the draft, and the first then stops in its turn.
    let shown: string | undefined;
    effect(() => {
      const name = this.state.editedInspect()?.name ?? '';
      if (!this.state.editedInspect() || name === shown) return;
      shown = name;
      this.frame.headerContentModel.set(name);
    });
    effect(() => {
      // Read before the early return, because shown is a plain variable: the effect runs again
      // only for signals it has read.
      const name = this.frame.headerContentModel();
      // The frame empties the title for the next screen before this one is gone.
      if (shown === undefined || name === shown || this.frame.screenNumber() !== screen) return;
      shown = name;
      // Untracked, so that signals read within change don't make this effect run again.
      untracked(() => this.selection.change({ name }));
    });
  }

  /** From its note or photos, the user comes back to the item. */
  private returnToItem(): void {
    const { itemId } = this.state.selected();
    // Has to be injected during construction; the render effect below runs too late for that.
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    if (!itemId) return;
    // Waits through renders until there are items, then ends itself, so that later changes don't
    // move the page under the user.
    const scroll = afterRenderEffect(() => {
      if (!this.items().length) return;
      // The id is escaped because it may hold characters with a meaning in a selector. An item
      // without a card is passed over.
      element.querySelector(`[data-item="${CSS.escape(itemId)}"]`)?.scrollIntoView({ block: 'center' });
      scroll.destroy();
    });
  }

  /**
   * With no draft there is nothing to write, so Save then only goes back.
   */
  private async save(): Promise<void> {
    // Somebody else may have deleted it.
    if (!this.selection.draft() || !this.state.selectedInspect()) return this.history.goBack();
    await this.saving.run({
      check: () => {
        // A name of spaces alone counts as missing, since trim leaves it empty.
        const hasName = !!this.state.editedInspect()?.name?.trim();
        if (!hasName) this.modals.openErrorModal('Enter area name');
        return hasName;
      },
      write: () => this.rating.save(),
      leave: () => this.history.goBack(),
      failureText: ratingFailureText,
    });
  }

  private deleteInspect(): Promise<void> {
    if (!this.state.selectedInspect()) return this.history.goBack();
    return this.saving.run({
      // The dialog's result serves as the check, so the question comes before the write.
      check: () => this.modals.openOkCancelModal('Delete Inspect?').result,
      write: () => this.rating.remove(),
      leave: () => this.history.goBack(),
      busyText: 'Deleting',
      failureText: 'The inspect could not be deleted. Please try again.',
    });
  }
}
