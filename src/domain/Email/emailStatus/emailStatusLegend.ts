import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What the marks in the e-mail history mean. */
@Component({
  selector: 'sv-email-status-legend',
  template: `
    <dl>
      @for (status of statuses; track status.name) {
        <div [class]="status.name">
          <dt>{{ status.label }}</dt>
          <dd>{{ status.text }}</dd>
        </div>
      }
    </dl>
  `,
  styleUrl: './emailStatusLegend.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailStatusLegend {
  protected readonly statuses = [
    { name: 'sent', label: 'Sent:', text: 'email sent, waiting for delivery response' },
    { name: 'delivered', label: 'Delivered:', text: 'email received by server' },
    { name: 'opened', label: 'Opened:', text: 'email opened by recipient' },
    { name: 'returned', label: 'Returned:', text: 'email refused; bounced, blocked, marked spam' },
  ];
}
