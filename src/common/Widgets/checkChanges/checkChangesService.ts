import { DestroyRef, effect, inject, Injectable, signal } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';

/** "Go Back" or "Don't Save". */
export type CheckChangesAnswer = 0 | 1;

/**
 * Whether the screen on show has unsaved changes. An editing screen sets the flag to whether its record differs
 * from the copy it loaded, and clears it after a save; guarded controls ask before they act while it is set.
 * Every change of screen clears it, however the screen was left.
 */
@Injectable({ providedIn: 'root' })
export class CheckChangesService {
  private readonly modals = inject(ModalService);
  private readonly changed = signal(false);
  private question?: DialogHandle<CheckChangesAnswer>;

  constructor() {
    const forget = () => {
      this.changed.set(false);
      // Its "Don't Save" would act on the next screen.
      this.question?.dismiss();
    };
    // Optional, since form widgets use this service on pages without a router too.
    inject(TransitionService, { optional: true })?.onSuccess({}, forget, {
      priority: screenChangeOrder.frame,
    });
  }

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
      { label: 'Go Back', value: 0 },
      { label: "Don't Save", value: 1, before: discard, secondary: true },
    ];
    const data = { message: 'Changes NOT Saved', buttons };
    // A tapped notice may ask while the back button's question is open. Only one of the two ways can be taken.
    this.question?.dismiss();
    this.question = this.modals.openMessage(windowClass, data, { escape: true });
    return this.question;
  }

  /** For a caller that acts on the answer itself: 1 is "Don't Save". */
  showModal(): DialogHandle<CheckChangesAnswer> {
    return this.openCheckModal();
  }

  /** True at once, or after "Don't Save" when there are unsaved changes. */
  async mayLeave(): Promise<boolean> {
    return !this.changed() || (await this.showModal().result.catch(() => 0)) === 1;
  }

  /** Runs the action at once, or after "Don't Save" when there are unsaved changes. */
  guard(action: () => unknown): void {
    if (this.changed()) this.openCheckModal(action);
    else action();
  }
}
