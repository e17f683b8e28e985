/*
 * Shows either a progress bar or, after a failure, an alert with a retry button. It keeps no
 * state: the parent supplies both inputs and starts the print again on `retry`.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';

/** How far the server is with printing a combined proposal. */
@Component({
  selector: 'sv-print-progress',
  template: `
    @if (hasFailed()) {
      <span role="alert">The proposal couldn't be printed</span>
      <button matButton="tonal" (click)="retry.emit()">Try again</button>
    } @else {
      <span>Loading<span class="dots" aria-hidden="true">...</span></span>
      <span>{{ percent() }}%</span>
      <div class="bar" role="progressbar" aria-label="Printing the proposal" [attr.aria-valuenow]="percent()">
        <div [style.width.%]="percent()"></div>
      </div>
    }
  `,
  styleUrl: './printProgress.scss',
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrintProgress {
  /**
   * Used unchecked as the text, the bar's width and its ARIA value, so it should lie between 0 and
   * 100.
   */
  readonly percent = input.required<number>();
  readonly hasFailed = input.required<boolean>();
  readonly retry = output<void>();
}
