import { inject, Injectable } from '@angular/core';
import type { ReadAction } from '@/common/Requests/resource';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { RequestTable } from './requestTable';

/** Makes the lists that screens read offline show what was changed offline. */
@Injectable({ providedIn: 'root' })
export class CachedLists {
  private readonly database = inject(OfflineDatabaseService);
  private readonly table = inject(RequestTable);
  private last: Promise<unknown> = Promise.resolve();

  /**
   * `change` gets the cached list of that very read. A list that was never cached stays missing. Patches take
   * turns, or the second of two would write back the list as it was before the first.
   */
  patch<A, Row>(read: ReadAction<A, Row[]>, args: A, change: (list: Row[]) => Row[]): Promise<void> {
    const call = (read.call as (args: A) => ReturnType<typeof read.call>)(args);
    const owner = this.database.owner();
    const patched = this.last.then(async () => {
      const stored = await this.table.getRequest(call.url, call.body ?? null, owner);
      if (stored !== undefined)
        await this.table.updateCache(change(JSON.parse(stored) as Row[]), call, owner);
    });
    this.last = patched.catch(() => undefined);
    return patched;
  }
}
