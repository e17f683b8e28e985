import { DestroyRef, inject } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';

/** For a screen that shows what waits in the queue. Call it in an injection context. */
export function afterSync(catchUp: () => void): void {
  for (const event of ['syncComplete', 'quietSyncComplete'] as const) {
    inject(AppEvents).on(event, catchUp, inject(DestroyRef));
  }
}
