import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { AverageWageData, AverageWageResult } from './averageWageModal';

/** Averages the wages of several cleaners. The result is undefined when the dialog is dismissed. */
@Injectable({ providedIn: 'root' })
export class AverageWageDialog {
  private readonly dialogs = inject(DialogOpener);

  open(data: AverageWageData): Promise<AverageWageResult | undefined> {
    const load = async () => (await import('./averageWageModal')).AverageWageModalController;
    const settings = { windowClass: 'averageWageModal', data, tapOutside: true };
    return this.dialogs.open<AverageWageResult>(load, settings).result.catch(() => undefined);
  }
}
