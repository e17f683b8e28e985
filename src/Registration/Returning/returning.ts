import { ChangeDetectionStrategy, Component } from '@angular/core';
import { StoreBadges } from '../NextSteps/storeBadges';
import { SupportLinks } from '../NextSteps/supportLinks';

/** Where the sign-up ends for a company that has an account. */
@Component({
  selector: 'sv-returning',
  template: `
    <h2 class="svSignInTitle">Good news!</h2>
    <p>You already have a Sparvik Account.</p>
    <p>Log in on desktop or <br />download the Sparvik app</p>
    <sv-store-badges />
    <sv-support-links />
  `,
  imports: [StoreBadges, SupportLinks],
  host: { class: 'svSignUpPage centred' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Returning {}
