import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** How many of a record's parts are done, as text and as a bar: `<sv-progress-line [done]="3" [total]="12" />` */
@Component({
  selector: 'sv-progress-line',
  template: `
    <span>{{ text() ?? done() + ' of ' + total() }}</span>
    <progress aria-hidden="true" [value]="done()" [max]="total() || 1"></progress>
  `,
  styleUrl: './progressLine.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProgressLine {
  readonly done = input.required<number>();
  readonly total = input.required<number>();
  /** In the language of what is counted, where that isn't English. */
  readonly text = input<string>();
}
