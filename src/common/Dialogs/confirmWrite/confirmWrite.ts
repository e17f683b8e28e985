import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import type { SaveResult } from '@/common/Requests/saveResult';
import { runOnce } from '@/common/Utils/runOnce';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { DialogHandle } from '../dialogHandle';
import { DIALOG_DATA } from '../dialogOpener';

export interface ConfirmWriteData {
  /** Markup: build it with `msg` when it holds data. */
  message: string;
  okLabel?: string;
  cancelLabel?: string;
  write: () => Promise<SaveResult>;
  failureText?: SaveSteps<unknown>['failureText'];
  /** By default the question stays after a failure, for another try. */
  closesOnFailure?: boolean;
}

@Component({
  selector: 'sv-confirm-write',
  templateUrl: './confirmWrite.html',
  styleUrl: './confirmWrite.scss',
  imports: [LoadingCircle, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmWrite {
  protected readonly handle = inject<DialogHandle<boolean>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as ConfirmWriteData;
  private readonly saving = inject(ScreenSave);

  protected readonly confirm = runOnce(async () => {
    const { write, failureText, closesOnFailure } = this.data;
    let isDone = false;
    // A question that comes by itself may find the screen covered, where nothing would be saved.
    await this.saving.ended();
    // The closing dialog is the confirmation, so `leave` keeps the save mark away.
    await this.saving.run({ write, failureText, afterWrite: () => (isDone = true), leave: () => undefined });
    // After the run, so that the opener can start a save of its own.
    if (isDone || closesOnFailure) this.handle.close(isDone);
  });
}
