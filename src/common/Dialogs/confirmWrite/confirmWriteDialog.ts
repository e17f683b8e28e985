import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '../dialogHandle';
import { DialogOpener } from '../dialogOpener';
import type { ConfirmWriteData } from './confirmWrite';

const load = async () => (await import('./confirmWrite')).ConfirmWrite;

/** A question whose "OK" runs a write. That is a `ScreenSave` run, so don't ask from within another one. */
@Injectable({ providedIn: 'root' })
export class ConfirmWriteDialog {
  private readonly dialogs = inject(DialogOpener);

  /** True once the write is saved or queued. */
  open(windowClass: string, data: ConfirmWriteData): DialogHandle<boolean> {
    return this.dialogs.open(load, { windowClass: `okCancelModal ${windowClass}`, data });
  }

  /** Ahead of time, as nothing stops a tap on another button until its code is there. */
  fetch(): Promise<void> {
    return this.dialogs.fetch(load);
  }
}
