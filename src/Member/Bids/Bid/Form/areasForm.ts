/*
 * One `view` signal picks between adding, listing, editing and notes, and the header follows it.
 * One `draft` signal serves both the add form and the editor, and is turned into a room only when
 * it is saved. Choosing an area goes to the AreasFormStore first, because the item list and the
 * blank draft are both read from that choice. Adding, changing and deleting each hand their steps
 * to ScreenSave, and the result reaches the list and the totals through the store's `changeRooms`.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { changedNames } from '@/common/Forms/changedFields';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { countOf, isCounted } from '@/domain/Bids/Areas/itemCount';
import type { BidArea, RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import { areasOf } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { RoomAccess } from '../Measuring/roomAccess';
import { draftOf, newDraft, roomOf } from '../Measuring/roomDraft';
import { RoomEditor } from '../Measuring/roomEditor';
import { firstNameOf } from '../Measuring/roomFigures';
import { RoomList } from '../Measuring/roomList';
import { addFormRules, formEditorRules } from '../Measuring/roomRules';
import { figure, injectUnits } from '../Measuring/units';
import { editHeader, listHeader } from '../Measuring/viewHeaders';
import { AreasFormStore } from './areasFormStore';
import { FormItems } from './formItems';
import { FormItemsStore } from './formItemsStore';
import { FormNotes } from './formNotes';
import { FormTotals } from './formTotals';

/** Measures a bid area by area: an add form, the list of an area's rooms, and the editor of one. */
@Component({
  selector: 'sv-areas-form',
  templateUrl: './areasForm.html',
  styleUrl: './areasForm.scss',
  imports: [FilterSelect, FormItems, FormNotes, FormTotals, MatButton, PageState, RoomEditor, RoomList],
  providers: [AreasFormStore, FormItemsStore, RoomAccess],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreasFormController {
  /**
   * Comes first because `noun` and `draft` below read it while the fields are being initialised.
   */
  protected readonly store = inject(AreasFormStore);
  private readonly items = inject(FormItemsStore);
  private readonly access = inject(RoomAccess);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly frame = inject(MemberFrame);
  private readonly units = injectUnits();

  protected readonly nameField = areasOf(inject(BidShell).trade).nameField;
  protected readonly noun = this.store.hasLayouts ? 'Layout' : 'Area';
  protected readonly rules = { add: addFormRules, edit: formEditorRules };

  protected readonly view = signal<'add' | 'list' | 'edit' | 'notes'>('add');
  /** The new entry of the add form, or the copy of the room in the editor. */
  protected readonly draft = signal(this.newDraft());
  /** Not a `computed`, which wouldn't tell of an edit after "Don't Save". */
  protected readonly hasEntry = () => changedNames(this.draft(), this.newDraft()).length > 0;
  private edited: RoomMeasurement = {};

  protected readonly hasItems = computed(
    () => !!this.store.selectedArea() && this.store.kind() === 'densityRooms',
  );
  /**
   * An item described as Sink with a count of 2 reads `Sink (2)`.
   */
  protected readonly countedItems = computed(() =>
    this.items
      .items()
      .filter(isCounted)
      .map((item) => `${item.itemdesc} (${countOf(item)})`),
  );
  /**
   * Names the part of the entry that is still to be filled in. With an area chosen, a footage of
   * 120 and no surface gives 'surface', and a surface without footage gives 'measurements'. With
   * neither, 'measurements' appears only while the area's total is 0 or unknown, so an area that
   * has footage gives no hint.
   */
  protected readonly hint = computed(() => {
    const { sqft, surface } = this.draft();
    if (!this.store.selectedArea()) return undefined;
    if (figure(sqft)) return surface ? undefined : 'surface';
    return surface || !this.store.areaTotal() ? 'measurements' : undefined;
  });

  constructor() {
    effect(() => this.showHeader());
    // Limited to the add view because the draft also holds the edited room's copy, which stays
    // after the editor closes and would count as an unsaved entry in the list.
    inject(CheckChangesService).follow(() => this.view() === 'add' && this.hasEntry());
    const toggle = (view: 'add' | 'list') => {
      this.view.set(view);
      this.clearForm();
    };
    inject(AppEvents).on('areaFormToggle', toggle, inject(DestroyRef));
  }

  protected changeArea(area: BidArea): void {
    this.store.changeArea(area);
    // Not awaited, so the form is cleared for the new area without waiting for its items to load.
    void this.items.changeArea();
    this.clearForm();
  }

  protected clearForm(): void {
    this.draft.set(this.newDraft());
  }

  protected async save(): Promise<void> {
    const { store, access } = this;
    const area = store.selectedArea();
    if (!area) return void this.modals.openErrorModal(`Select ${this.noun}`);
    // A function, so that the draft is read anew for the write and again for the list row.
    const entry = () => ({ ...store.linksOf(area), ...roomOf(this.draft(), store.kind(), this.units) });
    await this.saving.run({
      check: () => access.isComplete(this.draft(), area, addFormRules),
      write: () => access.add(area, entry()),
      afterWrite: access.dropSiteCache,
      update: async (key) => {
        // The key that the write gave goes into the row, since `isEdited` finds a room by it. The
        // form is cleared after this, because the row is still built from the draft here.
        await store.changeRooms(area, (rooms) => [...rooms, { ...entry(), [access.roomKey]: key }]);
        this.clearForm();
      },
    });
  }

  protected editRoom(room: RoomMeasurement): void {
    if (!this.access.mayEdit(room)) return;
    this.edited = room;
    this.draft.set(draftOf(room, this.store.kind(), this.units));
    this.view.set('edit');
  }

  protected saveRoom(): Promise<void> {
    const { store, access, edited } = this;
    const area = store.selectedArea()!;
    // The draft's fields lie over the old room, so whatever the editor doesn't cover keeps its
    // value.
    const changed = () => ({ ...edited, ...roomOf(this.draft(), store.kind(), this.units) });
    return this.saving.run({
      check: () => access.isComplete(this.draft(), area, formEditorRules),
      write: () => access.change(area, edited, this.draft(), this.units),
      afterWrite: access.dropSiteCache,
      update: () =>
        this.closeEditor((rooms) => rooms.map((room) => (this.isEdited(room) ? changed() : room))),
    });
  }

  protected deleteRoom(): Promise<void> {
    return this.saving.run({
      ...this.access.deletion(this.store.selectedArea()!, this.edited),
      leave: () => this.closeEditor((rooms) => rooms.filter((room) => !this.isEdited(room))),
    });
  }

  private isEdited(room: RoomMeasurement): boolean {
    return room[this.access.roomKey] === this.edited[this.access.roomKey];
  }

  /**
   * Shows the list before the change is made, because `changeRooms` also waits for the server's
   * totals and would hold the editor open that long.
   */
  private closeEditor(change: (rooms: RoomMeasurement[]) => RoomMeasurement[]): Promise<void> {
    this.view.set('list');
    return this.store.changeRooms(this.store.selectedArea()!, change);
  }

  private newDraft() {
    return newDraft(firstNameOf(this.store.selectedArea() ?? {}), '', this.store.kind());
  }

  private showHeader(): void {
    const view = this.view();
    // The notes bring their own.
    if (view === 'notes') return;
    if (view === 'edit') {
      const actions = { cancel: () => this.view.set('list'), save: () => this.saveRoom() };
      return this.frame.fill(editHeader('Change', actions));
    }
    // Adding and listing share this header, and only `showAdd` tells them apart.
    this.frame.fill(listHeader('', () => this.goBack()));
    this.frame.fill({ headerContent: { showAreaFormPicker: true, showAdd: view === 'add' } });
  }

  private goBack(): Promise<void> {
    // Not awaited, as it first waits for counts still being saved and would hold up the way back.
    void this.items.deleteZeroItems();
    return this.history.goBack();
  }
}
