import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { formatDate } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import type { TemplateType } from '../../task';

export interface ApplyChangesData {
  dataType: TemplateType;
  /** The template, the task or the history entry that was changed. */
  data: object;
  changedKeys: string[];
  datePref: string;
  /** Without it the changes apply from the start date on. */
  today: WallClockDate | null;
  /** The changes were made to one generated task, and all of them apply. */
  isItem?: boolean;
  /** Doesn't ask from when the changes apply. */
  useDate?: boolean;
  isHistory?: boolean;
}

export interface ApplyChangesResult {
  keys: string[];
  dateChoice?: 'today' | 'startDate';
}

/** Fields with one label are one choice. */
const labels: Partial<Record<string, string>> = {
  startTime: 'Time',
  endTime: 'Time',
  hours: 'Budget',
  budgetHours: 'Budget',
  lateAlert: 'Late alert',
  lateAlertMin: 'Late alert',
  templateName: 'Name',
  categoryId: 'Category',
  description: 'Instructions',
  isInternal: 'Type',
  assignedEmployees: 'Employees',
};

const labelOf = (key: string) =>
  labels[key] ??
  key.replace(/[A-Z]/g, (letter) => ` ${letter.toLowerCase()}`).replace(/^./, (first) => first.toUpperCase());

/** Asks which changes go into a template's future tasks, and from when on. */
@Component({
  selector: 'sv-apply-changes',
  templateUrl: './applyChanges.html',
  styles: `
    mat-checkbox,
    mat-radio-button {
      display: block;
    }
  `,
  imports: [DialogTitle, MatButton, MatCheckbox, MatRadioButton, MatRadioGroup],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ApplyChangesModalController {
  protected readonly handle = inject<DialogHandle<ApplyChangesResult | undefined>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as ApplyChangesData;

  private readonly keys = this.data.isHistory ? ['history'] : this.data.changedKeys;
  protected readonly changes = [...new Set(this.keys.map(labelOf))];
  protected readonly offersChoice = !this.data.isItem && !this.data.isHistory;
  protected readonly today = this.data.today && formatDate(this.data.today, this.data.datePref);
  protected readonly ticked = signal(this.changes);
  protected readonly dateChoice = signal<ApplyChangesResult['dateChoice']>(
    this.today ? 'today' : 'startDate',
  );

  protected toggle(change: string): void {
    this.ticked.update((all) =>
      all.includes(change) ? all.filter((each) => each !== change) : [...all, change],
    );
  }

  protected apply(): void {
    const keys = this.keys.filter((key) => this.ticked().includes(labelOf(key)));
    this.handle.close({ keys, dateChoice: this.dateChoice() });
  }
}
