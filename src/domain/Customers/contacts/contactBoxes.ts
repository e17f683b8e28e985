/*
 * Takes boxes of contact rows as input and hands the template a filtered copy, so the caller may
 * pass rows with no text.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import { addressParts } from '@/common/Widgets/emailChips/addresses';
import { openOutside } from '@/device/openOutside';

export interface ContactRow {
  label: string;
  text: string | null | undefined;
  link?: { url: string; icon: 'call' | 'mail' };
}

export interface ContactBox {
  title: string;
  rows: ContactRow[];
}

/** Phone numbers and people of a building, without the rows and boxes that have nothing to say. */
@Component({
  selector: 'sv-contact-boxes',
  templateUrl: './contactBoxes.html',
  styleUrl: './contactBoxes.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactBoxes {
  readonly boxes = input.required<readonly ContactBox[]>();

  protected readonly openOutside = openOutside;
  protected readonly addressParts = addressParts;
  /**
   * Rows go first, since a box is judged by what is left of it: texts "555" and null leave one
   * row, null and "" drop the box. Changing the input array in place does not recompute this.
   */
  protected readonly filled = computed(() =>
    this.boxes()
      .map(({ title, rows }) => ({ title, rows: rows.filter(({ text }) => text) }))
      .filter(({ rows }) => rows.length),
  );
}
