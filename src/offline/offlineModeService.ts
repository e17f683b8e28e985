import { inject, Injectable } from '@angular/core';
import { BrowserService } from '@/common/Utils/browserService';
import { OfflineDatabaseService } from './offlineDatabaseService';

@Injectable({ providedIn: 'root' })
export class OfflineModeService {
  private readonly database = inject(OfflineDatabaseService);
  private readonly browser = inject(BrowserService);

  /** Opens the database ahead of its first use. Only the phone app has one. */
  async setUpOfflineDatabase(): Promise<void> {
    if (this.browser.isMobileApp()) await this.database.open();
  }
}
