/*
 * Turns the contact of a task's place into three boxes of rows: phones, the main person and an
 * additional one. The boxes are computed from the `contact` input alone, through `phoneRow` and
 * `personRows`, and follow it when it changes. Whether they are unfolded is a separate signal that
 * starts as false, so a new contact doesn't fold or unfold them.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
} from '@angular/core';
import { BrowserService } from '@/common/Utils/browserService';
import { mailLink, phoneLink } from '@/common/Utils/links';
import { Icon } from '@/common/Widgets/icon/icon';
import { formatPhone } from '@/common/Widgets/phone/phoneFilter';
import { phoneNumberConst } from '@/common/Widgets/phone/phoneNumberConst';
import { ContactBoxes, type ContactRow } from '@/domain/Customers/contacts/contactBoxes';
import type { TaskPlace } from './taskPlace';

type Text = string | null | undefined;

/** Whom to ask at a task's building; folded away until it is wanted. */
@Component({
  selector: 'sv-contact-info',
  templateUrl: './contactInfo.html',
  styleUrl: './contactInfo.scss',
  imports: [ContactBoxes, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactInfo {
  readonly contact = input.required<TaskPlace['contact']>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly canCall = inject(BrowserService).isMobileApp();

  protected readonly showContactInfo = signal(false);
  protected readonly boxes = computed(() => {
    const at = this.contact();
    return [
      { title: 'Phone', rows: ([1, 2, 3] as const).map((place) => this.phoneRow(place)) },
      { title: 'Contact', rows: personRows([at.firstName, at.lastName], at.title, at.emailArray) },
      {
        title: 'Additional',
        rows: personRows(
          [at.additional_firstName, at.additional_lastName],
          at.additional_title,
          at.addEmailArray,
        ),
      },
    ];
  });

  protected toggleContactInfo(): void {
    this.showContactInfo.update((isShown) => !isShown);
    // The scroll has to wait for the render, since before it the element still has its old height.
    // "nearest" moves the page no further than needed, and not at all when the element is already
    // in view. A click handler runs outside an injection context, hence the explicit injector.
    afterNextRender(() => this.element.scrollIntoView({ block: 'nearest', behavior: 'smooth' }), {
      injector: this.injector,
    });
  }

  private phoneRow(place: 1 | 2 | 3): ContactRow {
    const number = this.contact()[`phone${place}`];
    // False outside the mobile app, which leaves the row without a link but still with its number.
    const url = this.canCall && phoneLink(number);
    // The stored type is an index into the options of this very phone, and a missing one counts as
    // 0, the first option.
    return {
      label: phoneNumberConst[`phone${place}Options`][Number(this.contact()[`phone${place}Type`] ?? 0)],
      text: formatPhone(number),
      link: url ? { url, icon: 'call' } : undefined,
    };
  }
}

/**
 * Shared by the main and the additional person. A missing name leaves no stray space: null and
 * "Lee" give "Lee".
 */
function personRows(names: Text[], title: Text, addresses: string[]): ContactRow[] {
  return [
    { label: 'Name', text: names.filter(Boolean).join(' ') },
    { label: 'Title', text: title },
    {
      label: 'Email',
      text: addresses.join(', '),
      link: { url: `${mailLink(addresses.join(','))},`, icon: 'mail' },
    },
  ];
}
