import { computed, ErrorHandler, inject, type Signal } from '@angular/core';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import { runOnce } from '@/common/Utils/runOnce';
import type { HeaderAction } from '../headerContract';

export interface GuardedAction {
  /** True when the action has succeeded and the screen that gave it still stands behind the header. */
  run(argument?: unknown): Promise<boolean>;
  readonly busy: Signal<boolean>;
}

/**
 * A screen's action behind a part of the header, one run at a time. When it fails the part can be tapped again; an
 * action that another screen puts in its place doesn't wait for it.
 */
export function headerAction(click: Signal<HeaderAction | undefined>): GuardedAction {
  const errors = inject(ErrorHandler);
  const current = computed(() => {
    const action = click();
    return runOnce(async (argument?: unknown) => action?.(argument));
  });

  async function run(argument?: unknown): Promise<boolean> {
    const action = current();
    if (action.busy()) return false;
    try {
      await action(argument);
      return action === current();
    } catch (error) {
      if (!(error instanceof DialogDismissed)) errors.handleError(error);
      return false;
    }
  }

  return { run, busy: computed(() => current().busy()) };
}
