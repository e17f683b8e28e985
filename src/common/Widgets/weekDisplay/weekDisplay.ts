import {
  afterNextRender,
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { formatDate } from '@/common/Time/dateLibrary';
import { addDays, type WallClockDate } from '@/common/Time/wallClock';
import { AppEvents } from '@/common/Utils/appEvents';
import { weekOf } from './weekOf';

const addingTime = 100;

/**
 * Days to pick from, a week at a time: `<sv-week-display [selectedDate]="date()" />`. A finger or a wheel finds ever
 * more weeks. A tap sends the event "selectedDate"; the date stays with the screen, which gives the new one back.
 */
@Component({
  selector: 'sv-week-display',
  templateUrl: './weekDisplay.html',
  styleUrl: './weekDisplay.scss',
  host: {
    // The browser takes a finger over as soon as that moves the strip. iPhones tell so only while something listens to
    // touches, as `guardDoubleTaps` does on the whole page.
    '(pointercancel)': 'turn()',
    '(wheel)': 'turn()',
    '(keydown.arrowleft)': 'turn()',
    '(keydown.arrowright)': 'turn()',
    '(focusin)': 'visit($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WeekDisplay {
  readonly selectedDate = input.required<WallClockDate>();

  private readonly events = inject(AppEvents);
  private readonly guard = inject(OnlineGuard);
  private readonly injector = inject(Injector);
  private readonly strip = viewChild.required<ElementRef<HTMLElement>>('strip');
  private adding?: ReturnType<typeof setTimeout>;
  /** By hand. The Tab key and screen readers scroll too, and would never get past days that become more and more. */
  private isTurned = false;

  protected readonly marked = linkedSignal(() => this.selectedDate());
  protected readonly weeks = linkedSignal(() =>
    [-7, 0, 7].map((days) => weekOf(addDays(this.selectedDate(), days))),
  );

  constructor() {
    afterRenderEffect(() => {
      this.selectedDate();
      // A week that was due to be added belongs to the weeks before this date.
      clearTimeout(this.adding);
      this.adding = undefined;
      this.showSecondWeek();
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.adding));
  }

  protected isMarked(day: WallClockDate): boolean {
    return day.toDateString() === this.marked().toDateString();
  }

  protected weekday(day: WallClockDate): string {
    return formatDate(day, 'ddd');
  }

  protected pick(day: WallClockDate): void {
    if (!this.guard.onlineOrNotice()) return;
    this.marked.set(day);
    this.events.emit('selectedDate', day);
  }

  protected turn(): void {
    this.isTurned = true;
    // At an end nothing scrolls any more.
    this.onScroll();
  }

  protected visit({ target }: Event): void {
    if ((target as Element).matches(':focus-visible')) this.isTurned = false;
  }

  protected onScroll(): void {
    if (this.adding || !this.isTurned) return;
    const { scrollLeft, clientWidth, scrollWidth } = this.strip().nativeElement;
    // Positions may end in fractions of a pixel.
    if (scrollLeft + clientWidth >= scrollWidth - 1) this.addSoon(() => this.addAfter());
    else if (scrollLeft < 1) this.addSoon(() => this.addBefore());
  }

  private addSoon(add: () => void): void {
    this.adding = setTimeout(() => {
      add();
      this.adding = undefined;
    }, addingTime);
  }

  private addAfter(): void {
    this.weeks.update((weeks) => [...weeks, weekOf(addDays(weeks.at(-1)![0], 7))]);
  }

  private addBefore(): void {
    this.weeks.update((weeks) => [weekOf(addDays(weeks[0][0], -7)), ...weeks]);
    afterNextRender(() => this.showSecondWeek(), { injector: this.injector });
  }

  private showSecondWeek(): void {
    const strip = this.strip().nativeElement;
    strip.scrollLeft = strip.clientWidth;
  }
}
