import { effect, inject, untracked } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { InspectionScreenState } from './inspectionScreenState';

/** Leads to the areas if a page below them is opened without what it shows, as after a reload. */
export function needSelection(isThere: () => boolean): void {
  const { areas } = inject(InspectionScreenState);
  const history = inject(HistoryService);
  const check = effect(() => {
    if (!areas.value()) return;
    check.destroy();
    untracked(() => {
      if (!isThere()) void history.goToNoHistory('member.inspections.detail.areas');
    });
  });
}
