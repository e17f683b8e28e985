/*
 * Lets the user pick between two ways of measuring a bid and moves on to the screen for the one
 * picked. The trade in the dialog's data supplies the title, the help flag and both target states,
 * so one dialog serves trades with different screens. Express and Manual close the dialog and then
 * navigate, while Cancel only closes it. The opener gets no answer back: the navigation is the
 * outcome.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { HistoryService } from '@/common/Navigation/historyService';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import type { TradeModule } from '@/wiring/tradeTable';

export interface ChooserData {
  /**
   * Its chooser decides the wording and the targets, so it has to be the trade of the bid that is
   * open.
   */
  trade: TradeModule;
  /** What the pane form needs of the Panes tab. */
  formParams?: { floors: readonly object[]; hasPaneInfo: boolean };
}

const help =
  '<b>Express</b> - enter <u>total</u> sq ft by building<br><br><b>Manual</b> - enter <u>specific</u> sq ft by area';

@Component({
  selector: 'sv-area-express-modal',
  template: `
    <h2 class="svDialogTitle" [id]="handle.titleId">{{ chooser.title }}</h2>
    <div class="svDialogChoices">
      <button matButton="filled" (click)="openExpress()">Express</button>
      <button matButton="tonal" (click)="openForm()">Manual</button>
      <button matButton (click)="handle.close()">Cancel</button>
    </div>
    @if (chooser.hasHelp) {
      <sv-help-button about="Express and Manual" [message]="help" windowClass="tooltipModal" />
    }
  `,
  styles: `
    @use 'width';
    :host {
      position: relative;
      display: block;
    }
    h2 {
      padding: var(--sv-space-1) var(--sv-space-5);
      font-size: var(--sv-text-large);
      text-align: center;
    }
    // Last in the page, so that the first choice gets the focus.
    sv-help-button {
      position: absolute;
      top: calc(-1 * var(--sv-space-2));
      right: calc(-1 * var(--sv-space-4));
    }
    // The title below the help button.
    @include width.narrow {
      h2 {
        padding: var(--sv-space-5) 0 var(--sv-space-1);
      }
    }
  `,
  imports: [HelpButton, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreaExpressModalController {
  protected readonly handle = inject<DialogHandle>(DialogHandle);
  private readonly data = inject(DIALOG_DATA) as ChooserData;
  private readonly history = inject(HistoryService);

  /**
   * Read once when the dialog is created, so the data field has to be declared above it.
   */
  protected readonly chooser = this.data.trade.chooser;
  protected readonly help = help;

  protected openExpress(): void {
    // Closed without a value, as on Cancel; a caller can't tell from the handle which button was
    // pressed.
    this.handle.close();
    void this.history.go(this.chooser.expressState);
  }

  protected openForm(): void {
    this.handle.close();
    // Only this way takes parameters. They are undefined when the opener gave none, as for a form
    // that needs nothing from the Panes tab.
    void this.history.go(this.chooser.formState, this.data.formParams);
  }
}
