import { inject, Injectable } from '@angular/core';
import type { ReadAction } from '@/common/Requests/resource';
import { RequestTable } from './requestTable';

/** Makes the lists that screens read offline show what was changed offline. */
@Injectable({ providedIn: 'root' })
export class CachedLists {
  private readonly table = inject(RequestTable);

  /** `change` gets the cached list of that very read. A list that was never cached stays missing. */
  async patch<A, Row>(read: ReadAction<A, Row[]>, args: A, change: (list: Row[]) => Row[]): Promise<void> {
    const call = (read.call as (args: A) => ReturnType<typeof read.call>)(args);
    const stored = await this.table.getRequest(call.url, call.body ?? null);
    if (stored === undefined) return;
    await this.table.updateCache(change(JSON.parse(stored) as Row[]), call);
  }
}
