/*
 * Shows a draft and writes edits straight back into it, so the draft stays the one place where the
 * values live. Typing and a chosen address both end in the draft's `change`, which renews the
 * values and the e-mail lists computed from them. An address arrives some time after it was
 * chosen: the save is made to wait for it, and fields typed in since then are remembered so that
 * the late parts don't overwrite them.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { isLimitedToBuildings } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { AddressCompletion } from '@/common/Places/addressCompletion';
import type { PickedAddress } from '@/common/Places/pickedAddress';
import { ContentEditable } from '@/common/Widgets/editable/contentEditable';
import { joinAddresses, splitAddresses } from '@/common/Widgets/emailChips/addresses';
import { EmailChips } from '@/common/Widgets/emailChips/emailChips';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { Icon } from '@/common/Widgets/icon/icon';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { openOutside } from '@/device/openOutside';
import { PhotoBox } from '../Photo/photoBox';
import { alarmAccess } from './alarmAccess';
import type { EmailKey, FormRecord } from './formLayout';
import { fitsInList } from './limits';
import { mailLink, phoneLink, websiteLink } from '@/common/Utils/links';
import type { PlaceDraft } from './placeDraft';

const help = {
  alarm: 'Also appears on Tickets &amp; Inspections unless permission is removed in Employee Access',
  image: 'Image can appear on bid cover page',
};

/** The form of a customer, prospect or building, as its draft's layout has it. The content goes below the name. */
@Component({
  selector: 'sv-record-form',
  templateUrl: './recordForm.html',
  styleUrl: './recordForm.scss',
  imports: [
    AddressCompletion,
    ContentEditable,
    EmailChips,
    Field,
    FilterSelect,
    FormsModule,
    GrowTextArea,
    Icon,
    NgTemplateOutlet,
    PhotoBox,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecordForm<T extends FormRecord> {
  readonly draft = input.required<PlaceDraft<T>>();
  /** The screen shows the notes editor in the form's place. */
  readonly notesExpanded = input(false);
  readonly photoTapped = output<void>();
  readonly expandNotes = output<void>();

  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);
  /**
   * Rights are read once, when the form is created. This field must stay above the two that use
   * it, as initialisers run in order.
   */
  private readonly user = inject(SignedInUser).record;
  protected readonly readOnly = isLimitedToBuildings(this.user);
  protected readonly alarm = alarmAccess(this.user);

  /**
   * Being computed, it reads the draft only when first asked. Reading a required input directly in
   * an initialiser would throw, since it isn't set yet.
   */
  protected readonly values = computed<FormRecord>(() => this.draft().values());
  protected readonly emails = {
    email: this.emailList('email'),
    additional_email: this.emailList('additional_email'),
  };

  protected readonly phoneLink = phoneLink;
  protected readonly websiteLink = websiteLink;
  protected readonly openOutside = openOutside;

  /** Fields that were typed in since an address was chosen. */
  private readonly typed = new Set<string>();
  private readonly expandButton = viewChild.required<ElementRef<HTMLElement>>('expand');

  constructor() {
    // Back from the editor the user is at the notes again, not at the top of a long form.
    let wasExpanded = false;
    // Waits for the render, so that the button is there to take the focus. Only the step from
    // expanded to folded moves it; a form that opens folded leaves the focus alone.
    afterRenderEffect(() => {
      const isExpanded = this.notesExpanded();
      if (wasExpanded && !isExpanded) this.expandButton().nativeElement.focus();
      wasExpanded = isExpanded;
    });
  }

  /**
   * Has to run before the address comes in. Clearing the set lets the address replace what was
   * typed before the choice, such as the start of the street.
   */
  protected expectAddress(arrival: Promise<void>): void {
    this.typed.clear();
    this.saving.waitFor(arrival);
  }

  /** It may come while its user types the city already. */
  protected fillAddress(address: PickedAddress): void {
    // With "city" in the set, an address in Boise still fills street and zip but leaves the typed
    // city. This goes round `set`, or the filled fields would count as typed.
    const untyped = Object.entries(address).filter(([key]) => !this.typed.has(key));
    this.draft().change(Object.fromEntries(untyped));
  }

  /**
   * Values are kept as text, so a number 5 is stored as "5".
   */
  protected set(key: keyof FormRecord, value: string | number): void {
    this.typed.add(key);
    this.draft().change({ [key]: String(value) });
  }

  protected explain(topic: keyof typeof help): Promise<void> {
    return this.modals.openConfirmModal(help[topic]);
  }

  private emailList(key: EmailKey) {
    const addresses = computed(() => splitAddresses(this.values()[key]));
    // The link is made from the saved list, so addresses added since the last save aren't in it
    // yet.
    return {
      addresses,
      link: computed(() => mailLink(this.draft().stored()[key])),
      // Each address already listed counts two characters extra for its separator: adding one of 6
      // letters to a list holding one of 6 makes 6 + 6 + 2 = 14. The building layout sets no limit
      // for e-mails, so there any length is accepted.
      accepts: (added: string) => fitsInList(addresses(), added, this.draft().layout.limits[key] ?? Infinity),
      set: (list: readonly string[]) => this.set(key, joinAddresses(list)),
    };
  }
}
