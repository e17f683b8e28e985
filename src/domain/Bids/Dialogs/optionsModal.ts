/*
 * Shows the options of a bid as buttons and carries out as much of each choice as can be done
 * here. Copy and options leave for another screen, so the menu closes without a result. Form,
 * delete and re-enter close it with a word that tells the opener what to do, the last two after a
 * question. Deleting a secondary member is the exception: it closes the menu and opens a dialog
 * that leads to the combined bid.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { runOnce } from '@/common/Utils/runOnce';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import type { StateName } from '@/wiring/stateName';
import type { BidOption, OptionsMenuData, OptionsMenuResult } from './bidOptions';
import { CombinedBidDialogs } from './combinedBidDialogs';

@Component({
  selector: 'sv-bid-options',
  template: `
    <h2 class="svDialogTitle" [id]="handle.titleId">{{ data.bidInfo.name }}</h2>
    <div class="svDialogChoices">
      @for (option of data.options; track option.value) {
        <button
          [matButton]="removes(option) ? 'text' : 'tonal'"
          [class.removes]="removes(option)"
          (click)="goToOption(option)"
        >
          {{ option.name }}
        </button>
      }
    </div>
  `,
  styles: `
    h2 {
      overflow-wrap: anywhere;
      text-align: center;
    }
    .removes {
      --mat-button-text-label-text-color: var(--sv-danger);
    }
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsModalController {
  protected readonly handle = inject<DialogHandle<OptionsMenuResult>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as OptionsMenuData;
  private readonly modals = inject(ModalService);
  private readonly combinedDialogs = inject(CombinedBidDialogs);
  private readonly history = inject(HistoryService);
  private readonly changes = inject(CheckChangesService);

  /**
   * The branches that ask a question return their promise, so `runOnce` counts the choice as
   * running until the answer is there, and further taps don't open a second question.
   */
  protected readonly goToOption = runOnce(({ value }: BidOption) => {
    const { screens } = this.data.trade;
    switch (value) {
      case 'copy':
        return this.leaveFor('member.bids.create.copy');
      case 'delete':
        return this.askToDelete();
      case 'options':
        return this.leaveFor(screens.optionsState);
      case 'form':
        return this.handle.close('form');
      case 'reenter':
        return this.closeIfConfirmed(screens.reenterQuestion, 'remove');
    }
  });

  /**
   * Marks the entries that destroy data, which the template shows as text buttons in the danger
   * colour.
   */
  protected removes({ value }: BidOption): boolean {
    return value === 'delete' || value === 'reenter';
  }

  private leaveFor(state: StateName): void {
    // Closed before the check for changes, so that a question about them doesn't appear on top of
    // the menu. If the user then decides to stay, the menu is gone.
    this.handle.close(undefined);
    this.changes.guard(() => this.history.go(state, { bidInfo: this.data.bidInfo }));
  }

  private async askToDelete(): Promise<void> {
    // Without `combined` the default `{}` leaves both names undefined, and the bid is treated as
    // one that stands alone.
    const { combined: { primaryBid, combinedBidId } = {}, bidInfo, trade } = this.data;
    // Tested first, so a bid that is a secondary member gets no question to delete it, even if it
    // has a `combinedBidId` as well.
    if (primaryBid) {
      this.handle.close(undefined);
      // The open bid goes along as the one to save, under its trade's navigation name, for example
      // `{ id: '9', module: 'carpet' }`.
      this.combinedDialogs.openRemoveCBModal(primaryBid, { id: bidInfo.id, module: trade.navName });
    } else {
      const question = combinedBidId ? 'Remove linked bids <br> and delete this bid?' : 'Delete Bid?';
      await this.closeIfConfirmed(question, 'deleted');
    }
  }

  private async closeIfConfirmed(question: string, result: OptionsMenuResult): Promise<void> {
    // A dismissed question rejects and counts as Cancel. In both cases the menu stays open, and
    // the opener hears nothing until another choice is made.
    if (await this.modals.openOkCancelModal(question).result.catch(() => false)) this.handle.close(result);
  }
}
