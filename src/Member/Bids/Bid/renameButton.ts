/*
 * Shows a name and an edit icon as one button and only reports the click, without a value: the
 * parent does the renaming and has to pass in the new name.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';

/** The name of a row that can be changed: `<sv-rename-button [name]="area.name" (rename)="rename(area)" />` */
@Component({
  selector: 'sv-rename-button',
  template: `
    <button type="button" [attr.aria-label]="'Rename ' + name()" (click)="rename.emit()">
      <b>{{ name() }}</b>
      <sv-icon name="edit" />
    </button>
  `,
  styleUrl: './renameButton.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RenameButton {
  readonly name = input.required<string>();
  readonly rename = output<void>();
}
