import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { timerText } from './timerText';

const minute = 60_000;

/** Time since a check-in: `<sv-timer-display [start]="checkedIn()" [stop]="checkedOut()" [startTime]="elapsed()" />` */
@Component({
  selector: 'sv-timer-display',
  template: '{{ text() }}',
  host: { role: 'timer' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimerDisplay {
  /** The minutes run from the moment this turns true; `stop` ends them. */
  readonly start = input(false);
  readonly stop = input(false);
  /** Milliseconds that have passed already. */
  readonly startTime = input<number | null>();
  /** Runs every minute in place of counting; the screen then gives a new `startTime`. */
  readonly increment = input<() => void>();

  protected readonly text = signal(timerText(0));
  private count = 0;
  private tick?: ReturnType<typeof setInterval>;

  constructor() {
    effect(() => this.show(this.startTime() || 0));
    effect(() => {
      if (this.start()) untracked(() => this.startTick());
    });
    effect(() => {
      if (!this.stop()) return;
      this.show(0);
      clearInterval(this.tick);
    });

    const forget = inject(TransitionService).onSuccess({}, () => {
      this.count = 0;
      clearInterval(this.tick);
    });
    inject(DestroyRef).onDestroy(() => {
      forget();
      clearInterval(this.tick);
    });
  }

  private show(milliseconds: number): void {
    this.count = milliseconds;
    this.text.set(timerText(milliseconds));
  }

  private startTick(): void {
    clearInterval(this.tick);
    this.tick = setInterval(() => {
      const increment = this.increment();
      if (increment) increment();
      else this.show(this.count + minute);
    }, minute);
  }
}
