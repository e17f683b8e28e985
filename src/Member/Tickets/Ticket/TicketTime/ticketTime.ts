import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { formatTime } from '@/common/Filters/formatTime';
import { TimesheetHrsMin } from '@/common/Filters/timesheetHrsMin';
import { formatDate } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { retryFailed, tabState } from '../tabState';
import { fillTicketHeader } from '../ticketHeader';
import { TicketScreenState } from '../ticketScreenState';

/** The Time tab: who worked on the ticket, and for how long. */
@Component({
  selector: 'sv-ticket-time',
  templateUrl: './ticketTime.html',
  styleUrls: ['../tab.scss', './ticketTime.scss'],
  imports: [PageState, TimesheetHrsMin],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketTimeCtrl {
  private readonly state = inject(TicketScreenState);
  private readonly timeZones = inject(TimeZoneService);
  private readonly loads = [this.state.time, this.state.prefs];

  protected readonly total = computed(() => this.state.time.value()?.totalTime);
  protected readonly rows = computed(() => {
    const { datePref, timezonePref } = this.state.prefs.value() ?? {};
    const shown = (moment: string | null) =>
      moment ? this.timeZones.convertIsoDatetoJSDate(moment, timezonePref) : null;
    return (this.state.time.value()?.timesheets ?? []).map((sheet) => {
      const day = shown(sheet.displayDate);
      return {
        ...sheet,
        day: day && datePref && formatDate(day, `ddd, ${datePref}`),
        from: formatTime(shown(sheet.inDate)),
        until: formatTime(shown(sheet.outDate)),
      };
    });
  });
  protected readonly loadState = computed(() => tabState(this.loads, this.rows()));
  protected readonly retry = () => retryFailed(this.loads);

  constructor() {
    fillTicketHeader();
  }
}
