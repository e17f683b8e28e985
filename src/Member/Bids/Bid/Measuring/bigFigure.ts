/*
 * Shows a label, a bold figure and its unit, all taken from inputs. The label has a line of its
 * own, and digits of equal width keep the figure steady as it changes.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A total at the head of a screen, with its name above it. */
@Component({
  selector: 'sv-big-figure',
  template: `
    <span class="svQuiet label">{{ label() }}&ngsp;</span>
    <b>{{ value() }}</b>
    <span class="unit">&ngsp;{{ unit() }}</span>
  `,
  styles: `
    :host {
      display: block;
      line-height: 1.3;
    }
    .label {
      display: block;
    }
    b {
      font-size: var(--sv-title);
      font-variant-numeric: tabular-nums;
    }
    .unit {
      color: var(--sv-ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BigFigure {
  readonly label = input.required<string>();
  readonly value = input.required<string | number>();
  /**
   * May be left out, as not every figure has one.
   */
  readonly unit = input('');
}
