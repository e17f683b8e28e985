import { Injectable } from '@angular/core';

/** The URL of the whole page. Leaving it ends the app in this window. */
@Injectable({ providedIn: 'root' })
export class PageAddress {
  leaveFor(url: string): void {
    location.assign(url);
  }
}
