import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { formatDate } from '@/common/Time/dateLibrary';
import { AppEvents } from '@/common/Utils/appEvents';
import { Icon } from '@/common/Widgets/icon/icon';
import { MemberFrame } from '../memberFrame';

/**
 * The day on show, which a tap changes with the device's own calendar. The screen hears of the choice by the event
 * "selectedDate" and writes the new date back.
 */
@Component({
  selector: 'sv-header-date',
  templateUrl: './headerDate.html',
  styleUrl: './headerDate.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HeaderDate {
  private readonly frame = inject(MemberFrame);
  private readonly online = inject(OnlineGuard);
  private readonly events = inject(AppEvents);

  private readonly date = computed(() => this.frame.headerContent().date ?? new Date());
  protected readonly day = computed(() => formatDate(this.date(), 'YYYY-MM-DD'));
  protected readonly dateDisplay = computed(() =>
    formatDate(this.date(), this.frame.headerContent().dateFormat),
  );

  protected openCalendar(event: Event): void {
    // A tap on the text of the field wouldn't open it everywhere.
    (event.target as HTMLInputElement).showPicker?.();
  }

  protected pick(event: Event): void {
    const input = event.target as HTMLInputElement;
    const [year, month, day] = input.value.split('-').map(Number);
    input.value = this.day();
    if (!day || !this.online.onlineOrNotice()) return;
    const date = new Date(this.date());
    date.setFullYear(year, month - 1, day);
    this.events.emit('selectedDate', date);
  }
}
