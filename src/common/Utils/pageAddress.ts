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

  /** Loads the app anew at this URL, by default the present one. `kept` is there for it, as plain data. */
  reload(url: string | null, kept: object): void {
    history.replaceState({ kept }, '', url ?? location.href);
    location.reload();
  }

  kept(): object | undefined {
    return (history.state as { kept?: object } | null)?.kept;
  }

  forget(): void {
    history.replaceState(null, '');
  }
}
