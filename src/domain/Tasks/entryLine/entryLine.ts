import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { formatDate, formatMoment } from '@/common/Time/dateLibrary';
import { Icon } from '@/common/Widgets/icon/icon';
import { EmailStatusMark } from '@/domain/Email/emailStatus/emailStatusMark';
import type { DatePrefs } from '../datePrefs';
import { ScheduleService } from '../scheduleService';

/** What the time lines of tickets and inspections have in common. */
export interface LineEntry {
  date: string;
  creator?: string | null;
  comment: string | null;
  scheduledDate?: string | null;
  /** Without it, the schedule is a plain day. */
  startTime?: string | null;
  /** Its row on the phone, while it waits there. */
  localHistoryId?: number;
  /** On an "emailed" entry: the task's own e-mail, or the day sheet's that listed it. */
  emailId?: string | null;
  statusType?: string | null;
  daySheetEmailId?: string | null;
  daySheetStatusType?: string | null;
}

/** An entry of a ticket's or an inspection's time line, as its tabs list it. */
@Component({
  selector: 'sv-entry-line',
  templateUrl: './entryLine.html',
  styleUrl: './entryLine.scss',
  imports: [EmailStatusMark, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EntryLine {
  readonly entry = input.required<LineEntry>();
  /** Such as "comment" or "images added". */
  readonly type = input.required<string>();
  readonly prefs = input.required<DatePrefs | undefined>();
  /** In place of the type and " by". */
  readonly label = input<string>();
  /** In place of the comment as written. */
  readonly comment = input<string>();
  /** What follows the day of its schedule. */
  readonly times = input('');

  private readonly schedules = inject(ScheduleService);

  protected readonly line = computed(() => {
    const { creator, date, scheduledDate, startTime, comment, ...mail } = this.entry();
    const { datePref = 'MM/DD/YYYY', timezonePref } = this.prefs() ?? {};
    const { date: day } = this.schedules.readSchedule({ scheduledDate, startTime }, timezonePref);
    const type = this.type();
    const mailStatus = mail.emailId ? mail.statusType : mail.daySheetEmailId && mail.daySheetStatusType;
    return {
      when: formatMoment(date, `${datePref} hh:mm A`, timezonePref),
      // Entries that the app or the server makes by itself have no author.
      what: creator ? `${this.label() ?? `${type} by`} ${creator}` : type,
      mailStatus: type === 'emailed' && mailStatus,
      schedule: day && formatDate(day, datePref),
      comment: this.comment() ?? comment,
      hasPhotos: type === 'image added' || type === 'images added',
    };
  });
}
