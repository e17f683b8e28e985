import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';

/** Where the user is, as far as their session is concerned. */
@Injectable({ providedIn: 'root' })
export class CurrentScreen {
  private readonly globals = inject(UIRouterGlobals);

  /** A screen that belongs to a signed-in user, and not the sign-in or sign-up. */
  isSignedIn(): boolean {
    return this.isInside('member');
  }

  isInside(state: string): boolean {
    const name = this.globals.current.name ?? '';
    return name === state || name.startsWith(`${state}.`);
  }
}
