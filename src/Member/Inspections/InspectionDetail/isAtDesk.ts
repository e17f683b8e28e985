import { MediaMatcher } from '@angular/cdk/layout';
import { inject } from '@angular/core';
import { BrowserService } from '@/common/Utils/browserService';

/** The web site in a wide window: it edits in place, and has no Check In. Needs an injection context. */
export const isAtDesk = (): boolean =>
  !inject(BrowserService).isMobileApp() && inject(MediaMatcher).matchMedia('(min-width: 900px)').matches;
