/*
 * Draws a Call button, a Text button or both for one number, as the parent asks. A click builds
 * the matching link from the number and passes it to the device. Outside the mobile app the
 * buttons are disabled.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { BrowserService } from '@/common/Utils/browserService';
import { phoneLink, textMessageLink } from '@/common/Utils/links';
import { Icon } from '@/common/Widgets/icon/icon';
import { openOutside } from '@/device/openOutside';

/** Calls or texts a number with the phone's own apps. On the web site the buttons are there, but do nothing. */
@Component({
  selector: 'sv-contact-buttons',
  template: `
    @if (call()) {
      <button
        type="button"
        matButton="filled"
        [disabled]="!isPhone"
        (click)="openOutside(phoneLink(number()))"
      >
        <sv-icon matButtonIcon name="call" /> Call
      </button>
    }
    @if (text()) {
      <button
        type="button"
        matButton="filled"
        [disabled]="!isPhone"
        (click)="openOutside(textMessageLink(number()))"
      >
        <sv-icon matButtonIcon name="sms" /> Text
      </button>
    }
  `,
  styles: ':host { display: flex; gap: var(--sv-space-3); } button { flex: 1; }',
  imports: [Icon, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactButtons {
  readonly number = input.required<string>();
  /**
   * `booleanAttribute` lets the bare attribute `call` count as true, where its value would
   * otherwise be an empty text; `call="false"` still counts as false.
   */
  readonly call = input(false, { transform: booleanAttribute });
  readonly text = input(false, { transform: booleanAttribute });

  /**
   * Read once, when the component is created.
   */
  protected readonly isPhone = inject(BrowserService).isMobileApp();
  /**
   * A template reaches only the members of its class, so the imported functions are put on it
   * here.
   */
  protected readonly openOutside = openOutside;
  protected readonly phoneLink = phoneLink;
  protected readonly textMessageLink = textMessageLink;
}
