import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * Label, hint and error around one control: `<sv-field label="Zip"><input [(ngModel)]="zip" /></sv-field>`
 * A button marked `fieldEnd` stands at the control's end.
 */
@Component({
  selector: 'sv-field',
  template: `
    <!-- The control is in the content. -->
    <!-- eslint-disable-next-line @angular-eslint/template/label-has-associated-control -->
    <label>
      <span class="label">{{ label() }}</span>
      <ng-content />
    </label>
    <ng-content select="[fieldEnd]" />
    @if (error(); as text) {
      <p class="error" role="alert">{{ text }}</p>
    } @else if (hint(); as text) {
      <p class="hint">{{ text }}</p>
    }
  `,
  styleUrl: './field.scss',
  host: { '[class.wrong]': '!!error()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Field {
  readonly label = input.required<string>();
  readonly hint = input('');
  readonly error = input('');
}
