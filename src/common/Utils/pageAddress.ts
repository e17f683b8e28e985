import { inject, Injectable } from '@angular/core';
import { TabStorage } from './tabStorage';

/** The URL of the whole page. Leaving it ends the app in this window. */
@Injectable({ providedIn: 'root' })
export class PageAddress {
  private readonly tab = inject(TabStorage);

  leaveFor(url: string): void {
    this.tab.giveToSite();
    location.assign(url);
  }

  /** Loads the app anew, on the screen with this address or else on the one that is open. */
  reload(screen = location.href): void {
    history.replaceState(null, '', screen);
    location.reload();
  }
}
