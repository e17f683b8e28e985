import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { isPhone } from './platform';

/** The first version of Android's web view whose pages reach below the status bar. Android 9 and older stay before it. */
const firstBelowBar = 140;

/** Named for the background: on a dark one the symbols are light. */
type Style = 'DARK' | 'LIGHT';

/** A part of Capacitor itself. */
const SystemBars = registerPlugin<{ setStyle(options: { style: Style; bar: 'StatusBar' }): Promise<void> }>(
  'SystemBars',
);

/** The phone's clock and battery, which lie over the top of the page. */
@Injectable({ providedIn: 'root' })
export class StatusBar {
  /** Makes them readable on that background. */
  async suit(background: 'dark' | 'light'): Promise<void> {
    if (!isPhone() || !reachesBelowBar(navigator.userAgent)) return;
    await SystemBars.setStyle({ style: background === 'dark' ? 'DARK' : 'LIGHT', bar: 'StatusBar' });
  }
}

/** Otherwise the bar keeps a strip of its own above the page, as light as the style in capacitor.config.json wants it. */
export function reachesBelowBar(userAgent: string): boolean {
  const webView = /Chrome\/(\d+)/.exec(userAgent);
  return !webView || Number(webView[1]) >= firstBelowBar;
}
