import { inject, Injectable, signal } from '@angular/core';
import { SitePages } from '@/common/Requests/sitePages';
import { noMaintenance, parseMaintenanceNotice, type MaintenanceNotice } from './maintenanceNotice';

/** Knows whether the service is closed for maintenance, and what its people say about it. */
@Injectable()
export class MaintenanceService {
  private readonly pages = inject(SitePages);

  /** As last read. */
  readonly notice = signal(noMaintenance);

  /** Rejects when there is no notice to read. */
  async readSettings(): Promise<MaintenanceNotice> {
    return parseMaintenanceNotice(await this.pages.get('/maintenance.txt'));
  }

  /** Reads the notice again. True only when it says that there is no maintenance. */
  async isServiceOpen(): Promise<boolean> {
    try {
      this.notice.set(await this.readSettings());
      return !this.notice().isActive;
    } catch {
      this.notice.set(noMaintenance);
      return false;
    }
  }
}
