import { DestroyRef, Directive, inject } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { AppEvents } from '@/common/Utils/appEvents';
import { LogoutService } from '../logoutService';

/**
 * Warns a user who has been idle and then logs them out. It goes by two events, which nothing raises yet: how
 * long somebody may be idle is for whoever adds the watch to decide.
 */
@Directive({ selector: '[svIdleTimeout]' })
export class IdleTimeout {
  private readonly screen = inject(CurrentScreen);
  private readonly dialogs = inject(DialogOpener);
  private readonly logouts = inject(LogoutService);
  private isWarning = false;

  constructor() {
    const events = inject(AppEvents);
    const until = inject(DestroyRef);
    events.on('IdleStart', () => this.warn(), until);
    events.on('IdleTimeout', () => this.logouts.forceLogout(), until);
  }

  private warn(): void {
    if (!this.screen.isSignedIn() || this.isWarning) return;
    this.isWarning = true;
    const load = async () => (await import('./idleTimeoutDialog')).IdleTimeoutDialog;
    const ended = () => (this.isWarning = false);
    this.dialogs.open(load, { windowClass: 'idleTimeoutModal' }).result.then(ended, ended);
  }
}
