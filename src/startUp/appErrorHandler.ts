import { ErrorHandler, Injectable } from '@angular/core';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';

/** A dismissed dialog ends what waited for its answer; that is meant, and no error. */
@Injectable()
export class AppErrorHandler extends ErrorHandler {
  override handleError(error: unknown): void {
    if (!(error instanceof DialogDismissed)) super.handleError(error);
  }
}
