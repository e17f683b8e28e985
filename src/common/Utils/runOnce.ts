import { signal, type Signal } from '@angular/core';

export interface RunOnce<A extends unknown[], R> {
  (...args: A): Promise<R | undefined>;
  readonly busy: Signal<boolean>;
}

/** An action that ignores further taps until the running one has ended; `busy` is for the button. */
export function runOnce<A extends unknown[], R>(action: (...args: A) => R | Promise<R>): RunOnce<A, R> {
  const busy = signal(false);
  const run = async (...args: A) => {
    if (busy()) return undefined;
    busy.set(true);
    try {
      return await action(...args);
    } finally {
      busy.set(false);
    }
  };
  return Object.assign(run, { busy: busy.asReadonly() });
}
