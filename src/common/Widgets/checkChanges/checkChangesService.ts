import { DestroyRef, effect, inject, Injectable, signal } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';

/** "Go Back" or "Don't Save". */
export type CheckChangesAnswer = 0 | 1;

/**
 * Whether the screen on show has unsaved changes. An editing screen sets the flag to whether its record differs
 * from the copy it loaded, and clears it after a save; guarded controls ask before they act while it is set.
 */
@Injectable({ providedIn: 'root' })
export class CheckChangesService {
  private readonly modals = inject(ModalService);
  private readonly changed = signal(false);

  setCheckChanges(isChanged: boolean): void {
    this.changed.set(isChanged);
  }

  /** For a screen's constructor: the flag follows its signals, and goes with it. */
  follow(isChanged: () => boolean): void {
    effect(() => this.changed.set(isChanged()));
    inject(DestroyRef).onDestroy(() => this.changed.set(false));
  }

  getCheckChanges(): boolean {
    return this.changed();
  }

  /** Asks; `action` runs on "Don't Save", once the flag is cleared and before the dialog closes. */
  openCheckModal(action?: () => unknown): DialogHandle<CheckChangesAnswer> {
    const discard = () => {
      this.changed.set(false);
      action?.();
    };
    const windowClass = 'checkChangesDialog checkChangesContent checkChangesBody checkChangesFooter';
    const buttons = [
      { label: 'Go Back', value: 0, secondary: true },
      { label: "Don't Save", value: 1, before: discard },
    ];
    return this.modals.openMessage(windowClass, { message: 'Changes NOT Saved', buttons }, { escape: true });
  }

  /** For a caller that acts on the answer itself: 1 is "Don't Save". */
  showModal(): DialogHandle<CheckChangesAnswer> {
    return this.openCheckModal();
  }

  /** Runs the action at once, or after "Don't Save" when there are unsaved changes. */
  guard(action: () => unknown): void {
    if (this.changed()) this.openCheckModal(action);
    else action();
  }
}
