/*
 * Ends the sign-up and the password setup alike. The page that leads here passes flags as route
 * parameters, and the names come from the shared SignUp.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Transition } from '@uirouter/angular';
import { siteroot } from '@/wiring/settings';
import { StoreBadges } from '../NextSteps/storeBadges';
import { SupportLinks } from '../NextSteps/supportLinks';
import { SignUp } from '../signUp';

/**
 * A flag that the opener leaves out may be undefined in spite of the type, so the flags are only
 * tested for truth.
 */
type Flags = Record<'altView' | 'reset' | 'reject' | 'loginReject' | 'showDesktopLink', boolean>;

/** The last page: it tells where to sign in. Its opener's flags choose the words. */
@Component({
  selector: 'sv-welcome',
  templateUrl: './welcome.html',
  imports: [StoreBadges, SupportLinks],
  host: { class: 'svSignUpPage centred' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WelcomeController {
  protected readonly flags = inject(Transition).params<Flags>();
  /**
   * One of these three flags is enough to drop the greeting; altView and showDesktopLink don't
   * affect it.
   */
  protected readonly greets = !this.flags.reset && !this.flags.reject && !this.flags.loginReject;
  /**
   * The signal itself, so names that arrive late still show.
   */
  protected readonly account = inject(SignUp).account;
  protected readonly desktopLogin = `${siteroot}/Sparvik/#/login?allow=1`;
}
