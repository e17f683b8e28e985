/*
 * Shows a button to the ticket's checklists once the building's list has loaded and isn't empty. A
 * tap first offers to check in, if the user may and hasn't yet, and then opens the checklists
 * whatever the answer. The clock and the running tap both disable the button, so the question is
 * put once and on a known state.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { runOnce } from '@/common/Utils/runOnce';
import { Icon } from '@/common/Widgets/icon/icon';
import { TaskClock } from '@/domain/TimeClock/taskClock';
import { TicketChecklists } from '../Ticket/ticketChecklists';

/** Leads to the ticket's checklists, when its building has any. Only who is checked in may tick their tasks. */
@Component({
  selector: 'sv-checklists-button',
  template: `
    @if (checklists.ofBuilding.value()?.length) {
      <!-- Until it is known whether the user is checked in, the question can't be put. -->
      <button
        type="button"
        matButton="tonal"
        [disabled]="clock.running.busy() || open.busy()"
        (click)="open()"
      >
        <sv-icon name="checklist" />
        Checklists
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;

      &:not(:has(button)) {
        display: none;
      }
    }

    sv-icon {
      vertical-align: middle;
    }
  `,
  imports: [Icon, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistsButton {
  readonly mayCheckIn = input.required<boolean>();

  protected readonly checklists = inject(TicketChecklists);
  protected readonly clock = inject(TaskClock);
  private readonly modals = inject(ModalService);

  protected readonly open = runOnce(async () => {
    // Who may not check in, or already is, skips the question and goes straight to the checklists.
    if (this.mayCheckIn() && !this.clock.checkedIn()) {
      const labels = { okLabel: 'Check In', cancelLabel: 'View Only' };
      const { result } = this.modals.openOkCancelModal('"Check In"<br>To Use Checklist', '', labels);
      // Goes on while the user finds their checklist.
      if (await result) void this.clock.checkIn();
    }
    // Reached after "View Only" too. A result that rejects would end the run before this line.
    await this.checklists.open();
  });
}
