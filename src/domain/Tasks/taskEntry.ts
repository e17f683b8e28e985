import { inject, Injectable, type InjectionToken } from '@angular/core';
import { Resolvable, type Transition } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { NetworkService } from '@/common/Utils/networkService';
import type { StateName } from '@/wiring/stateName';

const notCached = "No internet connection!<br><br> Need to load while 'online' before using offline";

/** Enters the screen of a ticket or an inspection, which needs its record before any of its tabs is shown. */
@Injectable({ providedIn: 'root' })
export class TaskEntry {
  private readonly network = inject(NetworkService);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly user = inject(SignedInUser);

  /** Hands the record to the screen under `token`. Without one it says why, and the previous screen stays. */
  async enter<T>(
    change: Transition,
    read: Promise<T | null>,
    into: { state: StateName; token: InjectionToken<T>; failedText: string },
  ): Promise<boolean> {
    const record = await read;
    if (record) change.addResolvable(Resolvable.fromData(into.token, record), into.state);
    else if (change.isActive() && this.user.find()) this.giveUp(change, into.failedText);
    return !!record;
  }

  private giveUp(change: Transition, failedText: string): void {
    this.modals.openErrorModal(this.network.isOfflineApp() ? notCached : failedText);
    // After a reload or a page of the web site there is no screen that could stay.
    if (['', 'emptyState'].includes(change.from().name ?? '')) void this.history.goBack();
  }
}
