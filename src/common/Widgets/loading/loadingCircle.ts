import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
} from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { Icon } from '../icon/icon';

/** Long enough to be seen, for a save that is over in a moment. */
const shortestShowing = 500;

/** A spinner while something loads or saves. */
@Component({
  selector: 'sv-loading-circle',
  template: `
    @if (spinning()) {
      <div [class.overlay]="includeOverlay()">
        @if (activated()) {
          <div class="circle" role="status" aria-label="Loading"></div>
        }
      </div>
    } @else if (hasCheckmark() && activated()) {
      <sv-icon name="check" />
    }
  `,
  styleUrl: './loadingCircle.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingCircle {
  readonly loading = input(false, { transform: booleanAttribute });
  /** After a save a check mark stays, until the event "svLoadingCircleReset". */
  readonly hasCheckmark = input(false, { transform: booleanAttribute });
  /** Shows the circle for half a second at least. */
  readonly hasTimer = input(false, { transform: booleanAttribute });
  /** Covers the screen, so that nothing can be tapped meanwhile. */
  readonly includeOverlay = input(false, { transform: booleanAttribute });

  /** A save has begun, and its check mark isn't out of date yet. */
  protected readonly activated = signal(false);
  private readonly timerOn = signal(false);
  private timer?: ReturnType<typeof setTimeout>;
  protected readonly spinning = computed(() => this.loading() || this.timerOn());

  constructor() {
    effect(() => {
      if (!this.loading()) return;
      this.activated.set(true);
      if (this.hasTimer()) this.startTimer();
    });
    inject(AppEvents).on('svLoadingCircleReset', () => this.activated.set(false), inject(DestroyRef));
  }

  private startTimer(): void {
    clearTimeout(this.timer);
    this.timerOn.set(true);
    this.timer = setTimeout(() => this.timerOn.set(false), shortestShowing);
  }
}
