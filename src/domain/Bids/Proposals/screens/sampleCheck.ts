import { inject, Injectable, signal } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import type { ProposalData } from '../printOptions';

export type SampleKind = 'ticket' | 'inspection';

/** The sample page that is to be printed but has no template. */
export function missingSample(data: ProposalData): SampleKind | undefined {
  if (data.includeTicket && !data.sampleTicket) return 'ticket';
  return data.includeInspection && !data.sampleInspection ? 'inspection' : undefined;
}

/** Keeps a janitorial proposal from being printed with an empty sample. For a screen's `providers`. */
@Injectable()
export class SampleCheck {
  private readonly modals = inject(ModalService);

  /** Its drop-down stands out for a while. */
  readonly marked = signal<SampleKind | undefined>(undefined);

  /** False when a template is missing, which the user is told. `open` shows the drop-down, if it was hidden. */
  async checkSamples(data: ProposalData, open: () => void, markedFor: number): Promise<boolean> {
    const missing = missingSample(data);
    if (!missing) return true;
    open();
    await this.modals.openErrorModal(missing === 'ticket' ? 'Select Ticket' : 'Select Inspection').result;
    this.marked.set(missing);
    setTimeout(() => this.marked.set(undefined), markedFor);
    return false;
  }
}
