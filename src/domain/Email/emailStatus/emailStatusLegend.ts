/*
 * Lists the four delivery statuses with a plain explanation of each. The template loops over a
 * fixed array and draws every name through the same mark component as the history dialog, so the
 * dots agree; the colon is projected into the mark.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EmailStatusMark } from './emailStatusMark';

/** What the marks in the e-mail history mean. */
@Component({
  selector: 'sv-email-status-legend',
  template: `
    <dl>
      @for (status of statuses; track status.name) {
        <div>
          <dt><sv-email-status-mark [status]="status.name">:</sv-email-status-mark></dt>
          <dd>{{ status.text }}</dd>
        </div>
      }
    </dl>
  `,
  styleUrl: './emailStatusLegend.scss',
  imports: [EmailStatusMark],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailStatusLegend {
  /**
   * Each name is also the loop's track key and must match a `data-status` selector of the mark, or
   * its dot keeps the default colour.
   */
  protected readonly statuses = [
    { name: 'Sent', text: 'email sent, waiting for delivery response' },
    { name: 'Delivered', text: 'email received by server' },
    { name: 'Opened', text: 'email opened by recipient' },
    { name: 'Returned', text: 'email refused; bounced, blocked, marked spam' },
  ];
}
