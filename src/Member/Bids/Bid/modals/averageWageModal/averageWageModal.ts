/*
 * Works out one hourly wage for two to ten cleaners and offers it in place of the worksheet's own.
 * Typed text goes through change into the row signal, from which the visible rows and then the
 * average are derived. Saving is possible only when the summed hours match the worksheet's. Both
 * ways of closing give a wage, and the use flag tells which of the two it is.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { recalcAvg, type Cleaner } from './recalcAvg';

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

/**
 * The highest choice equals the number of rows created in the controller. A higher one would show
 * fewer rows than the user asked for.
 */
const numCleanerOptions = [2, 3, 4, 5, 6, 7, 8, 9, 10];

interface CleanerRow extends Cleaner {
  /** Only helps the user to tell the rows apart. */
  name: string;
}

@Component({
  selector: 'sv-average-wage-modal',
  templateUrl: './averageWageModal.html',
  styleUrl: './averageWageModal.scss',
  imports: [DecimalInput, FilterSelect, FormsModule, HelpButton, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AverageWageModalController {
  protected readonly handle = inject<DialogHandle<AverageWageResult>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as AverageWageData;
  private readonly modals = inject(ModalService);

  protected readonly numCleanerOptions = numCleanerOptions;
  protected readonly numCleaners = signal(2);
  /** Rows that are hidden again keep what was typed. */
  private readonly cleaners = signal<CleanerRow[]>(
    Array.from({ length: 10 }, (_, at) => ({ name: `Cleaner ${at + 1}`, wage: '', hours: '' })),
  );
  /**
   * Rows beyond the chosen number stay out of the average too, even when they hold text: with 3
   * chosen, only the rows at 0, 1 and 2 count.
   */
  protected readonly shown = computed(() => this.cleaners().slice(0, this.numCleaners()));
  protected readonly average = computed(() => recalcAvg(this.shown()));

  /**
   * The position in the shown rows is also the one in the full list, because the slice starts at
   * 0. A new array and a new row are made, since a signal given the same array would not notify.
   */
  protected change(at: number, fields: Partial<CleanerRow>): void {
    this.cleaners.update((rows) =>
      rows.map((row, position) => (position === at ? { ...row, ...fields } : row)),
    );
  }

  protected saveWageCalc(): void {
    const { avgWage, avgHours } = this.average();
    // Compared as text, so both sides need exactly one decimal: 6.0 matches 6.0, but 6 would not.
    if (avgHours === this.data.sheetHours) this.handle.close({ result: avgWage, use: true });
    else this.modals.openErrorModal('Hours must be the same as shown on Price Generator.');
  }

  protected hideWageCalc(): void {
    // A real result with the worksheet's wage, unlike a dismissal, for which AverageWageDialog
    // gives undefined.
    this.handle.close({ result: this.data.sheetWages, use: false });
  }
}
