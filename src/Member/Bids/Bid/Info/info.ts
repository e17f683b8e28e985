/*
 * Ties the Info tab together. The store holds the loaded page and the draft, the computed values
 * turn them into what is shown, and edits go into the draft until a save sends them. The helpers
 * in the providers list belong to this component, so they share one store and end with the tab. On
 * creation it fills the frame's header and Save button, registers the draft with the check for
 * unsaved changes and, when the user returns with a newly created customer or building, offers it
 * once the page has loaded.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { escapeMarkup } from '@/common/Utils/msg';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { ContentEditable } from '@/common/Widgets/editable/contentEditable';
import { Field } from '@/common/Widgets/field/field';
import { Icon } from '@/common/Widgets/icon/icon';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { NotesEditor } from '@/common/Widgets/notesEditor/notesEditor';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { kindOf } from '@/domain/Customers/activeCustomer';
import { ContactBoxes } from '@/domain/Customers/contacts/contactBoxes';
import { BidShell } from '../bidShell';
import { Assignment } from './assignment';
import { BidFacts } from './bidFacts';
import { buildingContacts } from './contactRows';
import { CustomerDetails } from './customerDetails';
import { DependentWrites } from './dependentWrites';
import { InfoMenu } from './infoMenu';
import { InfoRecord } from './infoRecord';
import { InfoSave } from './infoSave';
import { InfoStore } from './infoStore';
import { PlaceAddress } from './placeAddress';
import { PlaceChanges, type NewPlace } from './placeChanges';

/** The first tab of a bid: what it is called, for whom and where it is, and who looks after it. */
@Component({
  selector: 'sv-bid-info',
  templateUrl: './info.html',
  styleUrl: './info.scss',
  imports: [
    BidFacts,
    ContactBoxes,
    ContentEditable,
    CustomerDetails,
    Field,
    FilterSelect,
    FormsModule,
    Icon,
    LoadingCircle,
    MatButton,
    MatIconButton,
    NotesEditor,
    PageState,
    PlaceAddress,
  ],
  providers: [Assignment, DependentWrites, InfoMenu, InfoRecord, InfoSave, InfoStore, PlaceChanges],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoController {
  protected readonly store = inject(InfoStore);
  protected readonly places = inject(PlaceChanges);
  protected readonly assignment = inject(Assignment);
  protected readonly menu = inject(InfoMenu);
  protected readonly shell = inject(BidShell);
  private readonly saver = inject(InfoSave);

  protected readonly trade = this.store.trade;
  protected readonly draft = this.store.draft;
  protected readonly isLeaving = signal(false);

  /**
   * Undefined until the page has loaded, so whatever builds on it has to cope with that.
   */
  private readonly place = computed(() => this.store.page.value()?.place);
  protected readonly kind = computed(() =>
    kindOf(this.place()?.customer ?? {}) === 'prospect' ? 'Prospect' : 'Customer',
  );
  /**
   * Goes by the store's link, not by the building that was loaded. A link without a building has
   * the id null, which finds the first choice, the customer's own address.
   */
  protected readonly building = computed(() =>
    this.place()?.choices.find(({ buildingId }) => buildingId === this.store.link().buildingId),
  );
  /**
   * The building comes first, then the customer. Before loading it is an empty place, from which
   * the contacts can still be built.
   */
  protected readonly site = computed(() => this.place()?.building ?? this.place()?.customer ?? {});
  protected readonly contacts = computed(() => buildingContacts(this.site()));

  constructor() {
    this.shell.finishReturn();
    this.fillHeader();
    this.offerNewPlace();
    inject(CheckChangesService).follow(() => this.draft.isChanged());
    inject(AppEvents).on('showLoadingCircles', () => this.isLeaving.set(true), inject(DestroyRef));
  }

  protected rename(name: string): void {
    // The field that holds the name depends on the trade. This only changes the draft; saving is a
    // separate step.
    this.draft.change({ [this.trade.record.nameField]: name });
  }

  /**
   * An arrow function in a property keeps its `this` when it is handed on as a value. Unlike a new
   * name, notes are saved right away.
   */
  protected readonly saveNotes = (notes: string) => {
    this.draft.change({ notes });
    return this.saver.saveBidInfo();
  };

  private fillHeader(): void {
    const frame = inject(MemberFrame);
    frame.fill({
      navigationDisplay: { displayBack: true, click: this.shell.goBack },
      menuOption: { innerText: 'Save', class: 'rightButton', click: () => this.saver.saveBidInfo() },
    });
    const title = computed(() => {
      const place = this.place();
      // The title is used as a template, so a name such as "<b>Al" has to be escaped to appear as
      // text. A bid without a customer shows its own name.
      return escapeMarkup(place && (place.customer?.name ?? this.store.name()));
    });
    const isReady = computed(() => this.store.page.state() === 'filled');
    // Runs again when the title or the state changes. Save stays disabled until the page is
    // filled, so a bid that is still loading can't be saved from the header.
    effect(() => frame.fill({ headerContent: { template: title() }, menuOption: { disabled: !isReady() } }));
  }

  /** After the customer or building screen has created one for this bid. */
  private offerNewPlace(): void {
    // Copied before linkType is cleared below, so the values are still there when the page has
    // loaded.
    const created = { ...inject(UIRouterGlobals).params } as unknown as NewPlace;
    // So that coming back to the tab doesn't ask again.
    inject(HistoryService).setCurrentParam('linkType', null);
    // An ordinary visit to the tab ends here.
    if (!created.linkType) return;
    const frame = inject(MemberFrame);
    const waiting = effect(() => {
      // On another tab the question would never come.
      frame.fill({ tabSettings: { disableTabs: this.store.page.state() === 'loading' } });
      if (!this.place()) return;
      // The effect ends before the offer is made, so later changes of the page can't ask a second
      // time. Without untracked, signals read by the offer would count as dependencies of this
      // effect.
      waiting.destroy();
      untracked(() => void this.places.offer(created));
    });
  }
}
