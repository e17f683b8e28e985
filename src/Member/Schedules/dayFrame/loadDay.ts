import { DestroyRef, inject } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { onChange } from '@/common/Utils/onChange';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';

/**
 * What a list shows of the selected day. It is read anew for each other day or selection, whose header never stands
 * over the rows of the last one, after a sync and when the app comes back. Call it in an injection context.
 */
export function loadDay<T>(read: () => Promise<T>): PageLoad<T> {
  const context = inject(SchedulesContext);
  context.refreshToday();
  const load = new PageLoad(async () => {
    await context.whenReady();
    return read();
  });
  const asked = () =>
    context.ready() && JSON.stringify([context.selectedDate().toDateString(), context.selection()]);
  onChange(asked, (_, before) => {
    // The first load has waited for the preferences by itself.
    if (!before) return;
    load.value.set(undefined);
    void load.reload();
  });
  const [events, until] = [inject(AppEvents), inject(DestroyRef)];
  events.on('syncComplete', () => void load.readAgain(), until);
  // The office may have moved a job since the phone was put away.
  events.on('appResumed', () => void load.refresh(), until);
  return load;
}
