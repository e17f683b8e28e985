import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The status of a ticket or an inspection, in lists and on the record: `<sv-status-chip [status]="ticket.status" />` */
@Component({
  selector: 'sv-status-chip',
  template: '{{ status() }}',
  styleUrl: './statusChip.scss',
  host: { '[attr.data-status]': 'status()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusChip {
  /** "Open", "Completed" or "Skipped". Any other word is grey. */
  readonly status = input.required<string | null | undefined>();
}
