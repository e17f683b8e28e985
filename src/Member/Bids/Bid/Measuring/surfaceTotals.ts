/*
 * Prints one total for each surface in a fixed order. `surfaceNames` sets both that order and the
 * keys that `bySurface` fills, so the table and its data cannot differ in their codes. The
 * component neither converts nor rounds; it prints `totals` as the parent passes them.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Surface } from '@/domain/Bids/Records/bidArea';

export const surfaceNames = [
  { code: 'carpet', name: 'Carpet' },
  { code: 'hardwax', name: 'Waxable' },
  { code: 'hardnonwax', name: 'Non-wax' },
  { code: 'wood', name: 'Wood' },
] as const;

export type BySurface = Record<Surface, number>;

/**
 * Calls `valueOf` once for each code. The cast is needed because `Object.fromEntries` forgets the
 * exact keys, so the compiler will not notice a surface that is absent from `surfaceNames`.
 */
export const bySurface = (valueOf: (surface: Surface) => number) =>
  Object.fromEntries(surfaceNames.map(({ code }) => [code, valueOf(code)])) as BySurface;

/** A bid's footage by surface, in the user's unit. */
@Component({
  selector: 'sv-surface-totals',
  template: `
    <dl>
      @for (surface of surfaces; track surface.code) {
        <div>
          <dt class="svQuiet">{{ surface.name }}</dt>
          <dd>{{ totals()[surface.code] }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    @use 'width';
    dl {
      display: grid;
      grid-auto-columns: 1fr;
      grid-auto-flow: column;
      margin: var(--sv-space-3) 0 0;
      padding-top: var(--sv-space-3);
      text-align: center;
      border-top: 1px solid var(--sv-line);
    }
    dd {
      margin: 0;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }
    @include width.narrow {
      dl {
        grid-template-columns: 1fr 1fr;
        grid-auto-flow: row;
        row-gap: var(--sv-space-2);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SurfaceTotals {
  /**
   * Has to be replaced by a new object when a figure changes, as a change inside the old one does
   * not notify the view.
   */
  readonly totals = input.required<BySurface>();
  protected readonly surfaces = surfaceNames;
}
