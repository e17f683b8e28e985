/*
 * Shows the logo, the text and the sender's photo of a sent e-mail one below the other. All three
 * are computed from the one `body` input, so a new body refreshes them together. The text passes
 * through `bodyMarkup` and then `svMarkup`.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Markup } from '@/common/Markup/markup';
import { fileNotFound } from '@/domain/Images/imageViewService';
import { bodyMarkup, type EmailBody } from './bodyMarkup';

const usable = (source: EmailBody['logoSrc']) => source !== fileNotFound && source;

/** A sent e-mail as its recipient saw it. */
@Component({
  selector: 'sv-email-body-view',
  template: `
    @if (logo(); as source) {
      <img alt="Company logo" [src]="source" />
    }
    <div [svMarkup]="markup()"></div>
    @if (photo(); as source) {
      <img alt="Sender" [src]="source" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--sv-space-4);
      overflow-wrap: anywhere;
    }

    img {
      max-width: 60%;
      max-height: calc(2 * var(--sv-touch));
    }
  `,
  imports: [Markup],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailBodyView {
  readonly body = input.required<EmailBody>();
  protected readonly markup = computed(() => bodyMarkup(this.body()));
  protected readonly logo = computed(() => usable(this.body().logoSrc));
  protected readonly photo = computed(() => usable(this.body().photoSrc));
}
