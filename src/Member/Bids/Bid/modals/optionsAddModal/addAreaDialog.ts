import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { AddAreaData, AddAreaInputs, AddAreaResult } from './optionsAddModal';

/** Adds an area, a layout, Other Requirements or the Day Porter to a bid. */
@Injectable({ providedIn: 'root' })
export class AddAreaDialog {
  private readonly dialogs = inject(DialogOpener);

  /**
   * "attempted" after an add that failed: the area may exist all the same, so the list must be read again.
   * An add that is under way when the back button dismisses the dialog still gives its result.
   */
  async open(inputs: AddAreaInputs): Promise<AddAreaResult | 'attempted'> {
    let attempt: Promise<AddAreaResult> | undefined;
    const data: AddAreaData = { ...inputs, onAttempt: (outcome) => (attempt = outcome) };
    const load = async () => (await import('./optionsAddModal')).OptionsAddModalController;
    const settings = { windowClass: 'optionsAddModal', data, tapOutside: true };
    await this.dialogs.open<AddAreaResult>(load, settings).result.catch(() => undefined);
    return attempt?.then((result) => result ?? 'attempted');
  }
}
