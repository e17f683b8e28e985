import { inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import type { ComposerInputs } from '@/domain/Email/composerInputs';

/** How bids and pages of the web site enter the composer, which then loads the e-mail itself. */
export interface BidAddress {
  type?: 'module' | 'combinedBid';
  /** The trade's `navName`. */
  module?: string;
  bidId?: string;
  cbId?: string;
  /** "1" when a page of the web site led here. */
  preview?: string;
}

export type ComposerParams = BidAddress & ComposerInputs;

/** A copy, since the router's own object changes with the next screen. */
export const injectComposerParams = () =>
  ({ ...inject(UIRouterGlobals).params }) as unknown as ComposerParams;
