import { inject, Injectable } from '@angular/core';
import { DrawerState } from '@/common/Frame/drawerState';
import { HistoryService } from '@/common/Navigation/historyService';
import { DeviceEvents } from '@/device/deviceEvents';

/** Android's own back control does what the back arrow in the header does. */
@Injectable({ providedIn: 'root' })
export class BackControl {
  private readonly device = inject(DeviceEvents);
  private readonly drawer = inject(DrawerState);
  private readonly history = inject(HistoryService);

  listen(): void {
    this.device.onBackButton(() => this.goBack());
  }

  private goBack(): void {
    if (document.querySelector('[role="dialog"]')) this.pressEscape();
    else if (this.drawer.isOpen()) this.drawer.close();
    else if (this.history.getHistory().length > 0) void this.history.goBack();
    // On the first screen Android's users expect to leave the app.
    else void this.device.leaveApp();
  }

  /** What lies over the screen comes first, and knows whether it may be dismissed. */
  private pressEscape(): void {
    const target = document.activeElement ?? document.body;
    target.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  }
}
