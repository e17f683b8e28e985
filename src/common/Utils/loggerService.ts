import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IS_SECRET, KEEPS_SESSION } from '@/common/Requests/requestContext';
import { SitePages } from '@/common/Requests/sitePages';

export type LogFile = 'gpsTracking.log' | 'offlineMode.log';

/** Appends lines to the server's log files, so that support can follow what a phone did. */
@Injectable({ providedIn: 'root' })
export class LoggerService {
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);

  /** Nobody waits for a log line, and a lost or refused one is no failure. Without a user none is sent. */
  log(fileName: LogFile, message: string): void {
    const user = this.user.find();
    if (!user) return;
    const { token, userAccessId } = user;
    const line = { token, userAccessId, fileName, message: `${message}\n`, replaceWhiteSpace: true };
    this.pages.postJson('/Utils/writeToLog.php', line, [IS_SECRET, KEEPS_SESSION]).catch(() => undefined);
  }

  /** A step of the time clock, for users whose GPS is traced. */
  trace(message: string): void {
    if (Number(this.user.find()?.trackGPS) === 1) this.log('gpsTracking.log', message);
  }
}
