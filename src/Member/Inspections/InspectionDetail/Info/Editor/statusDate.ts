/*
 * Shows the stored status date in the given date order and lets the user pick another day. The
 * edit takes the inspection from the shared state, asks in a dialog, and then writes the date and
 * a history entry in one ScreenSave run. The update step puts the date into the state, from which
 * the shown text is computed anew.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { ScreenSave } from '@/common/Forms/screenSave';
import { resultOf, together } from '@/common/Requests/saveResult';
import { storedDay } from '@/common/Time/storedDay';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { runOnce } from '@/common/Utils/runOnce';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { statusDateOf } from '@/domain/Tasks/changeStatus/statusRules';
import { EditDateDialog } from '@/domain/Tasks/editDate/editDateDialog';
import { InspectionScreenState } from '../../inspectionScreenState';

/** On which day the inspection was completed or skipped, and the way to correct that. */
@Component({
  selector: 'sv-status-date',
  template: `
    @if (shown(); as date) {
      {{ date }}
      <button type="button" matButton (click)="editCompletedModal()">Edit</button>
    }
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusDate {
  readonly datePref = input.required<DateOrder>();

  private readonly state = inject(InspectionScreenState);
  private readonly inspections = inject(InspectionService);
  private readonly entries = inject(InspectionHistoryStore);
  private readonly dialog = inject(EditDateDialog);
  private readonly timeZones = inject(TimeZoneService);
  private readonly saving = inject(ScreenSave);

  /**
   * As long as this is empty, the template shows neither the date nor the button.
   */
  protected readonly shown = computed(() => storedDay(this.state.inspection().statusDate, this.datePref()));

  protected readonly editCompletedModal = runOnce(async () => {
    const { id, inspectionStatus: status, statusDate: before } = this.state.inspection();
    if (!before) return;
    const day = this.timeZones.convertIsoDatetoJSDate(before);
    const answer = await this.dialog.openEditDateModal(day, this.datePref(), status).result;
    // A dialog closed without a date ends here, with nothing written.
    if (!answer || !answer.statusDate) return;
    // InspectionChanges converts with statusDateOf too when the status changes, so a corrected
    // date is stored in the same form as a first one.
    const { stored: statusDate } = statusDateOf(status, answer.statusDate);
    // A status of "Completed" gives "completed date updated".
    const historyType = `${status.toLowerCase()} date updated`;
    await this.saving.run({
      write: () =>
        together([
          this.inspections.save(id, { id, statusDate }),
          resultOf(() => this.entries.add(id, { historyType })),
        ]),
      update: () => {
        // Builds on the inspection as it is now, not as it was before the dialog, so other fields
        // changed meanwhile are kept.
        this.state.inspection.update((inspection) => ({ ...inspection, statusDate }));
        // Fetches the history anew so that it takes in the added entry; the save doesn't wait for
        // it.
        void this.state.entries.reload();
      },
      failureText: 'The date could not be saved. Please try again.',
    });
  });
}
