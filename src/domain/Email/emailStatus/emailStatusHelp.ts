/*
 * Gives one button two behaviours, chosen by `isMobile`. On a phone a click opens the dialog, and
 * hovering leaves the pop-over shut. On a desktop, hovering or clicking sets `showsPopOver`, which
 * opens the overlay, and leaving or blurring the button clears it.
 */
import { CdkConnectedOverlay, CdkOverlayOrigin, type ConnectedPosition } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { BrowserService } from '@/common/Utils/browserService';
import { Icon } from '@/common/Widgets/icon/icon';
import { EmailStatusDialog } from './emailStatusDialog';
import { EmailStatusLegend } from './emailStatusLegend';

/** The help icon beside delivery statuses. Its legend is a dialog on a phone and a pop-over on a desktop. */
@Component({
  selector: 'sv-email-status-help',
  template: `
    <button
      type="button"
      matIconButton
      aria-label="What the statuses mean"
      cdkOverlayOrigin
      #icon="cdkOverlayOrigin"
      (click)="show()"
      (mouseenter)="showsPopOver.set(!isMobile)"
      (mouseleave)="showsPopOver.set(false)"
      (blur)="showsPopOver.set(false)"
    >
      <sv-icon name="help" />
    </button>
    <ng-template
      cdkConnectedOverlay
      [cdkConnectedOverlayOrigin]="icon"
      [cdkConnectedOverlayOpen]="showsPopOver()"
      [cdkConnectedOverlayPositions]="positions"
      (detach)="showsPopOver.set(false)"
    >
      <sv-email-status-legend class="svCard" role="tooltip" />
    </ng-template>
  `,
  styles: `
    .svCard {
      box-shadow: var(--sv-shadow-high);
    }
  `,
  imports: [CdkConnectedOverlay, CdkOverlayOrigin, EmailStatusLegend, Icon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailStatusHelp {
  private readonly dialog = inject(EmailStatusDialog);
  protected readonly isMobile = inject(BrowserService).isMobile();
  /**
   * The overlay can also close by itself, as on Escape, so `detach` writes false back here.
   * Otherwise the signal would stay true, and setting it to true again would open nothing.
   */
  protected readonly showsPopOver = signal(false);
  /**
   * Tried in order until one fits: beside the icon's end, centred on it, or else below it with the
   * end edges aligned.
   */
  protected readonly positions: ConnectedPosition[] = [
    { originX: 'end', originY: 'center', overlayX: 'start', overlayY: 'center' },
    { originX: 'end', originY: 'bottom', overlayX: 'end', overlayY: 'top' },
  ];

  /**
   * Shows rather than toggles, because on a desktop hovering has already opened the pop-over
   * before the click. Pressing Enter on the focused button also arrives here as a click.
   */
  protected show(): void {
    if (this.isMobile) this.dialog.openEmailStatusModal();
    else this.showsPopOver.set(true);
  }
}
