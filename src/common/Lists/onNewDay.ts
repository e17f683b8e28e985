import { DestroyRef, inject } from '@angular/core';
import type { WallClockDate } from '@/common/Time/wallClock';
import { AppEvents } from '@/common/Utils/appEvents';

/**
 * Has a list that says what is due today read again when the app comes back on another day. After a failure
 * `readAgain` gives false, and the next look tries once more: a phone that has just woken may have no connection yet.
 * Call it in an injection context.
 */
export function onNewDay(
  dayOf: (moment: Date) => WallClockDate | Promise<WallClockDate>,
  readAgain: () => Promise<boolean>,
): void {
  let readAt = new Date();
  const check = async () => {
    const now = new Date();
    const [before, today] = await Promise.all([dayOf(readAt), dayOf(now)]);
    if (before.toDateString() !== today.toDateString() && (await readAgain())) readAt = now;
  };
  inject(AppEvents).on('appResumed', () => void check(), inject(DestroyRef));
}
