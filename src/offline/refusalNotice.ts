import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { msg } from '@/common/Utils/msg';
import { describeChange } from './describeChange';
import { RequestQueue } from './requestQueue';

const listed = 10;

/** Tells people once which of their changes the server would not take, and why. */
@Injectable({ providedIn: 'root' })
export class RefusalNotice {
  private readonly queue = inject(RequestQueue);
  private readonly modals = inject(ModalService);
  private telling?: Promise<void>;

  /** Never fails: what couldn't be told now is told after the next sync. */
  show(): Promise<void> {
    this.telling ??= this.tell()
      .catch(() => undefined)
      .finally(() => (this.telling = undefined));
    return this.telling;
  }

  private async tell(): Promise<void> {
    const untold = await this.queue.untoldRefusals();
    if (!untold.length) return;
    const lines = untold
      .slice(0, listed)
      .map((change) => msg`<b>${describeChange(change)}</b><br>${change.refusal}`);
    if (untold.length > listed) lines.push(`and ${untold.length - listed} more`);
    const heading = `${untold.length > 1 ? 'These changes' : 'This change'} could not be saved:`;
    await this.modals.openErrorModal([heading, ...lines].join('<br><br>')).result;
    await this.queue.markTold(untold);
    // A sync may have ended behind the dialog.
    await this.tell();
  }
}
