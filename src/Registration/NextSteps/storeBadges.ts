/*
 * Renders one link for each app store, with addresses that come from the wiring.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { androidStorePage, appleStorePage } from '@/wiring/makers';

/**
 * The grid puts the links side by side while each can have 9rem, and otherwise one below the
 * other. The min() with 100% keeps a column from growing wider than a host that is itself narrower
 * than 9rem.
 */
@Component({
  selector: 'sv-store-badges',
  template: `
    <a [href]="android"><small>Get it on</small> Google Play</a>
    <a [href]="apple"><small>Download on the</small> App Store</a>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(9rem, 100%), 1fr));
      gap: var(--sv-space-3);
      margin: var(--sv-space-2) 0;
    }

    a {
      display: grid;
      padding: var(--sv-space-3) var(--sv-space-2);
      color: var(--sv-on-header);
      font-size: var(--sv-text-large);
      font-weight: 600;
      line-height: 1.2;
      text-decoration: none;
      background: var(--sv-ink);
      border-radius: var(--sv-radius);
    }

    small {
      font-size: var(--sv-text-small);
      font-weight: 400;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreBadges {
  /**
   * A template reaches only the members of its class, so the imported constants are repeated as
   * fields.
   */
  protected readonly android = androidStorePage;
  protected readonly apple = appleStorePage;
}
