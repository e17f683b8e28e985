import { inject, Injectable, type DestroyRef } from '@angular/core';
import { equals, TransitionService, UIRouterGlobals } from '@uirouter/angular';

@Injectable({ providedIn: 'root' })
export class LockPageService {
  private readonly transitions = inject(TransitionService);
  private readonly globals = inject(UIRouterGlobals);

  /** For as long as the screen lives, an edited URL can't make it show another record. */
  lockPage(screen: DestroyRef): void {
    const unlock = this.transitions.onBefore({}, (change) => {
      const sameScreen = change.to() === change.from();
      return !sameScreen || equals(change.params('to'), { ...this.globals.params });
    });
    screen.onDestroy(() => unlock());
  }
}
