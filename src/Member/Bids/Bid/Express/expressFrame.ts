import { computed, inject, Injectable } from '@angular/core';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { HeaderAction } from '@/common/Frame/headerContract';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import type { SaveResult } from '@/common/Requests/saveResult';
import { BidShell } from '../bidShell';
import { editHeader } from '../Measuring/viewHeaders';
import { WriteBatch, type BatchWrite } from '../Measuring/writeBatch';

export interface ExpressSteps {
  /** Tells the user why when it gives false. */
  check?: () => boolean;
  writes: () => readonly BatchWrite[];
  failureText: string;
  /** One more write, once all others are done. After its failure the next "Enter" repeats it alone. */
  lastWrite?: { send: () => Promise<SaveResult>; failureText: string };
  /** Awaited under the cover, before the screen is left. */
  afterWrite?: () => unknown;
}

/** What the express screens for areas and for panes share. Provided by the screen. */
@Injectable()
export class ExpressFrame {
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly tab = inject(BidShell).trade.screens.measureState;

  readonly batch = new WriteBatch();
  /** Some of the writes have failed. */
  readonly hasRest = computed(() => this.batch.hasSentAny() && !this.saving.busy());

  showHeader(enter: HeaderAction, title = ''): void {
    const cancel = () => this.history.goBack();
    this.frame.fill(editHeader(title, { cancel, save: enter, saveText: 'Enter' }));
  }

  enter({ check, writes, failureText, lastWrite, afterWrite }: ExpressSteps): Promise<void> {
    const steps = {
      busyText: 'Loading',
      failureText,
      check,
      write: async () => {
        const result = await this.batch.send(writes());
        if (result.outcome === 'failed' || !lastWrite) return result;
        steps.failureText = lastWrite.failureText;
        const last = await lastWrite.send();
        return last.outcome === 'saved' ? result : last;
      },
      afterWrite,
      leave: () => this.returnToTab(),
    };
    return this.saving.run(steps);
  }

  /** The tab's own entry goes, or back from the tab would lead to the tab. */
  private returnToTab(): Promise<void> {
    this.history.popHistory();
    return this.history.goToNoHistory(this.tab, { fromExpress: true });
  }
}
