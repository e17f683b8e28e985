import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import type { StateName } from '@/wiring/stateName';
import { isInside } from './isInside';
import { isPublicScreen } from './isPublicScreen';

/** Where the user is. */
@Injectable({ providedIn: 'root' })
export class CurrentScreen {
  private readonly globals = inject(UIRouterGlobals);

  /** Empty until the first screen is there. */
  name(): StateName | '' {
    return (this.globals.current.name ?? '') as StateName | '';
  }

  /** A screen that belongs to a signed-in user, and not the sign-in, the sign-up or one for everybody. */
  isSignedIn(): boolean {
    return this.isInside('member') && !this.isPublic();
  }

  /** Whoever reads it may have no account, and is never sent to the sign-in. */
  isPublic(): boolean {
    return isPublicScreen(this.name(), this.globals.params);
  }

  /** This state, or one below it. */
  isInside(state: StateName): boolean {
    return isInside(this.name(), state);
  }
}
