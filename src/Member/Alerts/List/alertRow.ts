import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { formatTime } from '@/common/Filters/formatTime';
import { clockIn, readMoment } from '@/common/Time/dateLibrary';
import { sameText } from '@/common/Utils/sameText';
import { SwipeTracker } from '@/common/Widgets/pinchZoom/swipeTracker';
import type { EmployeeAlertView } from '@/domain/Alerts/employeeAlert';
import { AlertStatusChanges } from './alertStatusChanges';
import { statusOptionsOf } from './alertStatusOptions';

/** An alert in the list. A swipe to the left, or its button, uncovers what can be done with it. */
@Component({
  selector: 'sv-alert-row',
  templateUrl: './alertRow.html',
  styleUrl: './alertRow.scss',
  host: {
    '[class.unreadRow]': 'isUnread()',
    '[class.open]': 'isOpen()',
    '(pointerdown)': 'swipe.start($event)',
    '(pointerup)': 'endSwipe($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlertRow {
  readonly alert = input.required<EmployeeAlertView>();
  readonly timeZone = input<string>();

  protected readonly changes = inject(AlertStatusChanges);
  protected readonly swipe = new SwipeTracker();
  protected readonly isUnread = computed(() => !sameText(this.alert().isRead, '1'));
  protected readonly isOpen = computed(() => this.changes.openRow() === this.alert().id);
  protected readonly options = computed(() => statusOptionsOf(this.alert()));
  protected readonly time = computed(() =>
    formatTime(clockIn(readMoment(this.alert().dateCreated), this.timeZone())),
  );

  protected setOpen(open: boolean): void {
    this.changes.openRow.set(open ? this.alert().id : undefined);
  }

  protected endSwipe(event: PointerEvent): void {
    const direction = this.swipe.end(event);
    // A mouse that drags also clicks, which opens the alert.
    if (!direction || event.pointerType === 'mouse') return;
    if (direction === 'next') this.setOpen(true);
    else if (this.isOpen()) this.setOpen(false);
  }
}
