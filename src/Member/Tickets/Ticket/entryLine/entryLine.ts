import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { formatDate } from '@/common/Time/dateLibrary';
import { storedDay } from '@/common/Time/storedDay';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { Icon } from '@/common/Widgets/icon/icon';
import { EmailStatusMark } from '@/domain/Email/emailStatus/emailStatusMark';
import type { ShownTicketHistory } from '@/domain/Tickets/ticketHistory';
import { TicketScreenState } from '../ticketScreenState';

/** An entry of the time line, as the Notes, Images and History tabs show it. */
@Component({
  selector: 'sv-entry-line',
  templateUrl: './entryLine.html',
  styleUrl: './entryLine.scss',
  imports: [EmailStatusMark, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EntryLine {
  readonly entry = input.required<ShownTicketHistory>();
  /** In place of the type and " by". */
  readonly label = input<string>();
  /** In place of the comment as written. */
  readonly comment = input<string>();

  private readonly timeZones = inject(TimeZoneService);
  private readonly prefs = inject(TicketScreenState).prefs.value;

  protected readonly line = computed(() => {
    const { type, creator, date, scheduledDate, comment, ...mail } = this.entry();
    const { datePref = 'MM/DD/YYYY', timezonePref } = this.prefs() ?? {};
    const mailStatus = mail.emailId ? mail.statusType : mail.daySheetEmailId && mail.daySheetStatusType;
    return {
      when: formatDate(this.timeZones.convertIsoDatetoJSDate(date, timezonePref), `${datePref} hh:mm A`),
      // Entries that the app or the server makes by itself have no author.
      what: creator ? `${this.label() ?? `${type} by`} ${creator}` : type,
      mailStatus: type === 'emailed' && mailStatus,
      schedule: storedDay(scheduledDate, datePref),
      comment: this.comment() ?? comment,
      hasPhotos: type === 'image added' || type === 'images added',
    };
  });
}
