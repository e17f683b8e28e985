import { afterNextRender, inject, Injectable, Injector } from '@angular/core';
import { readMoment } from '@/common/Time/dateLibrary';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { sameText } from '@/common/Utils/sameText';
import { historyScrollLocationConst } from '@/wiring/storageKeys';
import type { Ticket } from './ticket';

type Items = readonly Pick<Ticket, 'status' | 'scheduledDate'>[];

/** Scrolls a list of the tickets that a template has scheduled. `area` scrolls, and has one child for each item. */
@Injectable({ providedIn: 'root' })
export class ScheduledItemScroll {
  private readonly storage = inject(LocalStorageService);
  private readonly injector = inject(Injector);

  /** To the first that is open. */
  scrollToOldest(area: HTMLElement, items: Items): void {
    const index = items.findIndex(({ status }) => status === 'Open');
    this.scroll(area, () => topOf(area, index));
  }

  /** To where this template's list was left, else to the last item before today's UTC date. */
  scrollToNewest(area: HTMLElement, items: Items, templateId: string): void {
    const left = this.storage.takeOnce(historyScrollLocationConst);
    if (left && sameText(left.id, templateId)) return this.scroll(area, () => left.scrollLocation);
    const today = new Date().setUTCHours(0, 0, 0, 0);
    const index = items.findLastIndex(({ scheduledDate }) => readMoment(scheduledDate).getTime() < today);
    this.scroll(area, () => topOf(area, index));
  }

  private scroll(area: HTMLElement, top: () => number): void {
    afterNextRender(() => (area.scrollTop = top()), { injector: this.injector });
  }
}

/** The top of the list when there is no such item. */
function topOf(area: HTMLElement, index: number): number {
  const item = area.children[index] as Element | undefined;
  return item ? area.scrollTop + item.getBoundingClientRect().top - area.getBoundingClientRect().top : 0;
}
