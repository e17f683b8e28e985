import { inject, Injectable } from '@angular/core';
import { ScreenSave } from '@/common/Forms/screenSave';
import { DrawerState } from '@/common/Frame/drawerState';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { DeviceEvents } from '@/device/deviceEvents';
import { HandOver } from './HandOver/handOver';

const overlays = '[role="dialog"], [role="alertdialog"], [role="menu"]';
const wayBack = '#mainMenuMobile button.left:not(.navMenuButton, .noWayBack), button.wayBack';

/**
 * Android's own back control closes what lies over the screen, or else does what the screen's way back does.
 * During a save it leaves the screen alone.
 */
@Injectable({ providedIn: 'root' })
export class BackControl {
  private readonly device = inject(DeviceEvents);
  private readonly drawer = inject(DrawerState);
  private readonly history = inject(HistoryService);
  private readonly screen = inject(CurrentScreen);
  private readonly changes = inject(CheckChangesService);
  private readonly saving = inject(ScreenSave);
  private readonly handOver = inject(HandOver);

  listen(): void {
    this.device.onBackButton(() => {
      if (!this.closeTopmost() && !this.saving.busy()) this.leaveScreen();
    });
  }

  private closeTopmost(): boolean {
    if (document.querySelector(overlays)) this.pressEscape();
    else if (this.drawer.isOpen()) this.drawer.close();
    else return this.handOver.close();
    return true;
  }

  private leaveScreen(): void {
    // Only the button knows where its screen wants it to lead, and what has to happen first. A search below the
    // header ends before its screen is left.
    const button = [...document.querySelectorAll<HTMLElement>(wayBack)].at(-1);
    if (button) button.click();
    else if (this.hasWayBack()) this.changes.guard(() => this.history.goBack());
    // On a first screen Android's users expect to leave the app.
    else void this.device.leaveApp();
  }

  /** The login screen is never in the history, but is where an empty one leads. */
  private hasWayBack(): boolean {
    return this.history.getHistory().length > 0 || this.screen.isInside('authenticate.recover');
  }

  /** What lies over the screen knows whether it may be dismissed. Material still reads the key's number. */
  private pressEscape(): void {
    const target = document.activeElement ?? document.body;
    target.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', keyCode: 27, bubbles: true }));
  }
}
