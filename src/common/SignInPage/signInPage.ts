import { ChangeDetectionStrategy, Component, input, ViewEncapsulation } from '@angular/core';

/**
 * What the sign-in screens look like: the brand, and a card for the screen's own content, which uses the
 * classes of this page. It stands apart from the rest of the app's widgets, so that the first screen is light.
 */
@Component({
  selector: 'sv-sign-in-page',
  templateUrl: './signInPage.html',
  styleUrl: './signInPage.scss',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignInPage {
  /** What the user waits for; covers the card meanwhile. */
  readonly busyText = input('');
}
