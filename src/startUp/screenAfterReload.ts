import { inject, Injectable } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageAddress } from '@/common/Utils/pageAddress';
import type { HistoryEntry } from '@/wiring/storageKeys';

/** Loads the app anew on a screen whose parameters, such as its record, have no place in the URL. */
@Injectable({ providedIn: 'root' })
export class ScreenAfterReload {
  private readonly page = inject(PageAddress);
  private readonly history = inject(HistoryService);
  private readonly transitions = inject(TransitionService);

  load(screen: HistoryEntry): void {
    this.page.reload(this.history.urlOf(screen), screen);
  }

  /** Call it before the first screen opens. Until one is there, a further reload finds the parameters again. */
  giveParameters(): void {
    const screen = this.page.kept() as HistoryEntry | undefined;
    if (!screen) return;
    const stop = this.transitions.onBefore({ to: screen.name }, (change) => {
      stop();
      return change.targetState().withParams(screen.params);
    });
    const forget = () => {
      stop();
      this.page.forget();
    };
    this.transitions.onSuccess({}, forget, { invokeLimit: 1 });
  }
}
