import { inject, Injectable, Injector } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { incomingAlertConst } from '@/wiring/storageKeys';

/** What an alert's push notification carries. The id is that of the user's own copy of the alert. */
export interface PushAlertData {
  id: string;
  [field: string]: unknown;
}

/** Apart from AlertOpener, whose code is fetched only when a push notification is tapped. */
@Injectable({ providedIn: 'root' })
export class AlertTrigger {
  private readonly injector = inject(Injector);
  private readonly storage = inject(LocalStorageService);

  async triggerAlert({ id }: PushAlertData): Promise<void> {
    // At once: the login screen is about to sign in by itself, and would lead elsewhere.
    this.storage.set(incomingAlertConst, 'true');
    const { AlertOpener } = await import('./alertOpener');
    await this.injector.get(AlertOpener).open(id);
  }
}
