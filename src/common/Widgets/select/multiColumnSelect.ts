/*
 * Sorts the rows it is given and turns their date and score fields into text for the template.
 * Callers name the fields through key inputs, so the class needs no fixed row type. The order is a
 * computed signal that depends on the options and two of the keys.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { percentage } from '@/common/Filters/percentage';
import { readAsWritten } from '@/common/Lists/readAsWritten';
import { sortRows } from '@/common/Lists/sortRows';
import { formatDate } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import { FilterSelect } from './filterSelect';

/**
 * A drop-down of completed inspections, the latest first:
 *
 *     <sv-multi-column-select label="Inspection" [options]="inspections()" [(selectedItem)]="inspection"
 *       completedKey="statusDate" numberKey="inspectionNumber" buildingKey="building" scoreKey="score" />
 */
@Component({
  selector: 'sv-multi-column-select',
  templateUrl: './multiColumnSelect.html',
  styleUrl: './multiColumnSelect.scss',
  imports: [FilterSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiColumnSelect<T> {
  readonly label = input.required<string>();
  readonly options = input.required<readonly T[]>();
  readonly selectedItem = input<T | null>();
  /**
   * Emits a row, never null, although the input also takes null or undefined; the Change suffix is
   * what makes two-way binding work.
   */
  readonly selectedItemChange = output<T>();

  readonly completedKey = input.required<keyof T & string>();
  readonly numberKey = input.required<keyof T & string>();
  readonly buildingKey = input.required<keyof T & string>();
  readonly scoreKey = input.required<keyof T & string>();
  readonly datePref = input('MM/DD/YYYY');

  protected readonly sorted = computed(() =>
    sortRows(this.options(), [`-${this.completedKey()}`, this.numberKey()]),
  );

  protected completed(row: T): string {
    // The key's type only ensures that the field exists on T, so the cast relies on callers naming
    // a date field.
    const date = readAsWritten(row[this.completedKey()] as string | WallClockDate | null);
    return date ? formatDate(date, this.datePref()) : '';
  }

  protected score(row: T): string {
    return percentage(row[this.scoreKey()] as string | number | null);
  }
}
