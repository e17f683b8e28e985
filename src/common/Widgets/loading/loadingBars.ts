import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** Says what the user is waiting for: `<sv-loading-bars [loading]="saving()" loadingText="Saving" clouded />` */
@Component({
  selector: 'sv-loading-bars',
  template: `
    @if (loading()) {
      <div
        class="layer"
        [class.clouded]="clouded()"
        [class.dark]="useDarkTheme()"
        [class.black]="useBlackBg()"
        role="status"
      >
        <div class="message">
          <div class="bars" aria-hidden="true">
            @for (bar of bars; track bar) {
              <span [style.animation-delay.s]="bar / 8"></span>
            }
          </div>
          {{ text() }}
        </div>
      </div>
    }
  `,
  styleUrl: './loadingBars.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingBars {
  readonly loading = input(false, { transform: booleanAttribute });
  readonly loadingText = input('');
  readonly hideEllipsis = input(false, { transform: booleanAttribute });
  /** Covers the screen, so that nothing can be tapped meanwhile. */
  readonly clouded = input(false, { transform: booleanAttribute });
  /** White on black, in place of black on white. */
  readonly useDarkTheme = input(false, { transform: booleanAttribute });
  /** Nothing of the screen shows through. */
  readonly useBlackBg = input(false, { transform: booleanAttribute });

  protected readonly bars = [0, 1, 2, 3, 4, 5, 6, 7];
  protected readonly text = computed(
    () => (this.loadingText() || 'Loading') + (this.hideEllipsis() ? '' : '...'),
  );
}
