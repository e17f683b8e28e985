import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { msg } from '@/common/Utils/msg';
import { SendFailures, type SendFailure } from './sendFailures';

const listed = 50;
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
    // The same record may have been changed again and again, and several rooms may be measured alike.
    const times = new Map<string, number>();
    const lineOf = ({ description, reason }: SendFailure) => msg`<b>${description}</b><br>${reason}`;
    for (const line of untold.map(lineOf)) times.set(line, (times.get(line) ?? 0) + 1);
    const all = [...times].map(([line, count]) => (count > 1 ? `${count} times: ${line}` : line));
    const lines = all.slice(0, listed);
    if (all.length > listed) lines.push(`and ${all.length - listed} more`);
    const heading = `${all.length > 1 ? 'These changes' : 'This change'} could not be saved:`;
    const message = [heading, ...lines, outlook].join('<br><br>');
    await this.modals.openErrorModal(message, undefined, { focus: 'dialog' }).result;
    await this.failures.markTold(untold);
    // A sync may have ended behind the dialog.
    await this.tell();
  }
}
