/*
 * Draws a dot, the status text and whatever content the parent projects after it. The status is
 * written to a `data-status` attribute and the styles pick the colour from that.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A delivery status with the dot of its colour: `<sv-email-status-mark [status]="entry.statusType" />` */
@Component({
  selector: 'sv-email-status-mark',
  template: `<span class="dot" [attr.data-status]="status()"></span>{{ status() }}<ng-content />`,
  styles: `
    :host {
      white-space: nowrap;
    }

    .dot {
      display: inline-block;
      width: var(--sv-space-3);
      height: var(--sv-space-3);
      margin-right: var(--sv-space-2);
      background: var(--sv-line);
      border-radius: 50%;
    }

    [data-status='Sent'] {
      background: var(--sv-skipped);
    }

    [data-status='Delivered'] {
      background: var(--sv-open);
    }

    [data-status='Opened'] {
      background: var(--sv-done);
    }

    [data-status='Returned'] {
      background: var(--sv-danger);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailStatusMark {
  /**
   * It must be bound, but may be null: then there is no attribute and no text, and the dot keeps
   * `--sv-line`. An unknown status does show its text, with that same colour.
   */
  readonly status = input.required<string | null | undefined>();
}
