import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { msg } from '@/common/Utils/msg';
import { subjectOf } from './apiAddress';
import { RequestTable } from './requestTable';

const listed = 5;

/** Tells people once which of their changes the server would not take, and why. */
@Injectable({ providedIn: 'root' })
export class RefusalNotice {
  private readonly table = inject(RequestTable);
  private readonly modals = inject(ModalService);

  /** Never fails: what couldn't be told now is told after the next sync. */
  show(): Promise<void> {
    return this.tell().catch(() => undefined);
  }

  private async tell(): Promise<void> {
    const refusals = await this.table.untoldRefusals();
    if (!refusals.length) return;
    const lines = refusals
      .slice(0, listed)
      .map(({ url, refusal }) => msg`<b>${subjectOf(url)}</b>: ${refusal}`);
    const more = refusals.length > listed ? [`and ${refusals.length - listed} more`] : [];
    const text = ['Some changes could not be saved:', ...lines, ...more].join('<br>');
    await this.modals.openErrorModal(text).result;
    await this.table.markTold(refusals);
  }
}
