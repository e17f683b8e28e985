import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';
import { offersTimesheets } from '@/domain/Schedules/scheduleSelection';

/**
 * Around the schedule, the timesheets, and the alerts and contacts that are opened from them. They find what they
 * share in `SchedulesContext`.
 */
@Component({
  selector: 'sv-schedules',
  template: '<ui-view />',
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [UIView],
  providers: [SchedulesContext],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SchedulesController {
  constructor() {
    const frame = inject(MemberFrame);
    const context = inject(SchedulesContext);
    effect(() => {
      // The member frame builds its bottom bar anew for each screen.
      frame.screenNumber();
      frame.showButtons({ timesheet: offersTimesheets(context.user, context.filters()) });
      frame.showEmployeeButton(!!context.filters().employeeId && !context.isOwnSelection());
    });
  }
}
