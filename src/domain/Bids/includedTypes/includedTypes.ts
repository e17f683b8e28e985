/*
 * Lets the user tick which kinds of window work count, working on its own flags and answering
 * through the dialog's handle.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';

/**
 * The keys give both the members of `IncludedTypes` and the order of the boxes.
 */
const labels = {
  standard: 'Standard',
  screens: 'Screens',
  sliding: 'Sliding',
  grids: 'Grids',
  french: 'French',
  hwd: 'HWD',
  gutters: 'Gutters',
};

/** Kinds of window work that count in a worksheet's total. */
export type IncludedTypes = Record<keyof typeof labels, boolean>;

@Component({
  selector: 'sv-included-types',
  templateUrl: './includedTypes.html',
  imports: [FormsModule, MatButton, MatCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IncludedTypesModalController {
  protected readonly handle = inject<DialogHandle<IncludedTypes | null>>(DialogHandle);
  /**
   * The values are booleans, so a shallow copy is enough to keep edits away from the opener's
   * object.
   */
  protected readonly included = { ...(inject(DIALOG_DATA) as IncludedTypes) };
  protected readonly kinds = Object.entries(labels) as [keyof IncludedTypes, string][];
}
