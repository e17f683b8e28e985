import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { goBackConst } from '@/wiring/storageKeys';

/** By `checklistTaskId`, which a blueprint's tasks share with those of its copies. */
export type TicksByTask = Readonly<Record<string, boolean>>;

/** Keeps unsaved ticks while the area's photos are open, where a blueprint may be copied. */
@Injectable({ providedIn: 'root' })
export class RememberedTicks {
  private readonly storage = inject(LocalStorageService);

  keep(ticks: TicksByTask): void {
    this.storage.set(goBackConst, JSON.stringify(ticks));
  }

  /** Once. */
  take(): TicksByTask {
    return readTicks(this.storage.takeOnce(goBackConst));
  }
}

/** The web site's pages leave a URL under the same key. */
export function readTicks(stored: string | null): TicksByTask {
  try {
    const ticks = JSON.parse(stored ?? '{}') as unknown;
    if (!ticks || typeof ticks !== 'object' || Array.isArray(ticks)) return {};
    return Object.fromEntries(Object.entries(ticks).filter(([, isTicked]) => typeof isTicked === 'boolean'));
  } catch {
    return {};
  }
}
