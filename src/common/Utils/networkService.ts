import { computed, inject, Injectable, signal } from '@angular/core';
import { BrowserService } from './browserService';

/** Whether the device has a connection. Until the phone has said so, it counts as offline. */
@Injectable({ providedIn: 'root' })
export class NetworkService {
  private readonly browser = inject(BrowserService);
  private readonly flag = signal<boolean | undefined>(undefined);

  readonly online = computed(() => this.flag() === true);

  isOnline(): boolean {
    return this.online();
  }

  setOnline(online: boolean): void {
    this.flag.set(online);
  }

  /** Only the phone app works offline; the web site simply has no server then. */
  isOfflineApp(): boolean {
    return this.browser.isMobileApp() && !this.isOnline();
  }
}
