import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { msg } from '@/common/Utils/msg';
import { SendFailures } from './sendFailures';

const listed = 10;
const outlook = 'Each sync tries again, unless a newer change has been saved.';

/** Tells people once which of their changes the server would not take, and why. */
@Injectable({ providedIn: 'root' })
export class RefusalNotice {
  private readonly failures = inject(SendFailures);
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
    const untold = await this.failures.untold();
    if (!untold.length) return;
    // The same record may have been changed again and again.
    const all = new Set(untold.map(({ description, reason }) => msg`<b>${description}</b><br>${reason}`));
    const lines = [...all].slice(0, listed);
    if (all.size > listed) lines.push(`and ${all.size - listed} more`);
    const heading = `${all.size > 1 ? 'These changes' : 'This change'} could not be saved:`;
    await this.modals.openErrorModal([heading, ...lines, outlook].join('<br><br>')).result;
    await this.failures.markTold(untold);
    // A sync may have ended behind the dialog.
    await this.tell();
  }
}
