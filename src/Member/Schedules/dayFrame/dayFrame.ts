import { ChangeDetectionStrategy, Component, computed, effect, inject, input } from '@angular/core';
import { isAppRestricted } from '@/common/Account/rights';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { formatDate } from '@/common/Time/dateLibrary';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { WeekDisplay } from '@/common/Widgets/weekDisplay/weekDisplay';
import { headerPattern, listDatePattern } from '@/domain/Schedules/scheduleDays';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';

/**
 * Around the list of a day: the week, whose day it is, and whether that employee's clock is running. What has the
 * attribute `beside` stands at the right of the name.
 */
@Component({
  selector: 'sv-day-frame',
  templateUrl: './dayFrame.html',
  styleUrl: './dayFrame.scss',
  imports: [PageState, WeekDisplay],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayFrame {
  readonly load = input.required<PageLoad<unknown>>();
  readonly clock = input<'ON' | 'OFF'>();
  /** The heading above the list is left out for tasks without a day. */
  readonly hidesDate = input(false);
  readonly emptyText = input('');

  protected readonly context = inject(SchedulesContext);
  protected readonly listDate = computed(() =>
    formatDate(this.context.selectedDate(), listDatePattern(this.context.datePref())),
  );

  constructor() {
    const { context } = this;
    const frame = inject(MemberFrame);
    const selectedTab = isAppRestricted(context.user) ? undefined : 'schedules';
    frame.fill({ navigationDisplay: { displayNav: true, selectedTab } });
    effect(() => {
      const date = context.selectedDate();
      const click = () => context.setToToday();
      frame.fill({
        headerContent: {
          showDatepicker: true,
          date,
          dateFormat: headerPattern(date, context.workday(), context.datePref()),
          timezonePref: context.timezonePref() ?? '',
        },
        menuOption: context.isWorkday() ? { innerText: '', click: undefined } : { innerText: 'Today', click },
      });
    });
  }
}
