import { DestroyRef, inject } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { onChange } from '@/common/Utils/onChange';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';

/**
 * What a list shows of the selected day. It is read anew for each other day or selection, whose header never stands
 * over the rows of the last one, and after a sync. Call it in an injection context.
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
  inject(AppEvents).on('syncComplete', () => void load.readAgain(), inject(DestroyRef));
  return load;
}
