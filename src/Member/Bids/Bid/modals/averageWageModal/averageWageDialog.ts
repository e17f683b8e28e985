import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';

export interface AverageWageData {
  currencySymbol: string;
  /** Hours per day and wage per hour of the worksheet, with 1 and 2 decimals. */
  sheetHours: string;
  sheetWages: string;
}

export interface AverageWageResult {
  /** A wage per hour. */
  result: string;
  /** It is the average; else the worksheet's own. */
  use: boolean;
}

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
