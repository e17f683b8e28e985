import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { isPhone } from './platform';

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
    if (!isPhone()) return;
    await SystemBars.setStyle({ style: background === 'dark' ? 'DARK' : 'LIGHT', bar: 'StatusBar' });
  }
}
