import {
  DestroyRef,
  inject,
  Injectable,
  Injector,
  linkedSignal,
  signal,
  type WritableSignal,
} from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { endTyping } from '@/common/Forms/endTyping';
import { ScreenSave } from '@/common/Forms/screenSave';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';

/** "Go Back" or "Don't Save". */
export type CheckChangesAnswer = 0 | 1;

/**
 * Whether the screen on show has unsaved changes; guarded controls ask before they act while it has. An editing
 * screen lets the service follow whether its record differs from the copy it loaded, or else sets a flag. Every
 * change of screen clears both, however the screen was left.
 */
@Injectable({ providedIn: 'root' })
export class CheckChangesService {
  private readonly modals = inject(ModalService);
  private readonly injector = inject(Injector);
  private flag = false;
  /** Each is asked at the tap itself, since a busy phone runs effects after it. "Don't Save" holds until the next edit. */
  private readonly followed = new Set<WritableSignal<boolean>>();
  private readonly endedEditors = signal(0);
  private question?: DialogHandle<CheckChangesAnswer>;

  constructor() {
    const forget = () => {
      this.discard();
      // Its "Don't Save" would act on the next screen.
      this.question?.dismiss();
    };
    // Optional, since form widgets use this service on pages without a router too.
    inject(TransitionService, { optional: true })?.onSuccess({}, forget, {
      priority: screenChangeOrder.frame,
    });
    // Ticks and files raise plain events.
    document.addEventListener('input', (event) => {
      if (event instanceof InputEvent) (event.target as HTMLElement).dataset['typed'] = '';
    });
  }

  setCheckChanges(isChanged: boolean): void {
    this.flag = isChanged;
  }

  /** For a screen's constructor: asks the function, which reads the screen's signals, until the screen goes. */
  follow(isChanged: () => boolean): void {
    const changed = linkedSignal(() => {
      this.endedEditors();
      return isChanged();
    });
    this.followed.add(changed);
    inject(DestroyRef).onDestroy(() => this.followed.delete(changed));
  }

  /** For an editor within a screen: "Don't Save" ends only that, and the screen's own edits are still on show. */
  endEditor(): void {
    this.endedEditors.update((count) => count + 1);
  }

  getCheckChanges(): boolean {
    return this.flag || [...this.followed].some((changed) => changed());
  }

  /** Asks; `action` runs on "Don't Save", once the flag is cleared and before the dialog closes. */
  openCheckModal(action?: () => unknown): DialogHandle<CheckChangesAnswer> {
    const discard = () => {
      this.discard();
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
    endTyping();
    return !this.getCheckChanges() || this.mayDiscard();
  }

  /** As `mayLeave`, for what comes from outside the screen: nobody who taps an alert means to give up a form. */
  async mayInterrupt(): Promise<boolean> {
    // Should a save that is under way fail, its text is lost without its screen.
    if (hasTypedForm() || this.getCheckChanges()) await this.injector.get(ScreenSave).ended();
    return hasTypedForm() ? this.mayDiscard() : this.mayLeave();
  }

  /** Runs the action at once, or after "Don't Save" when there are unsaved changes. */
  guard(action: () => unknown): void {
    endTyping();
    if (this.getCheckChanges()) this.openCheckModal(action);
    else action();
  }

  private async mayDiscard(): Promise<boolean> {
    return (await this.showModal().result.catch(() => 0)) === 1;
  }

  private discard(): void {
    this.flag = false;
    for (const changed of this.followed) changed.set(false);
  }
}

/**
 * A form with text that isn't saved, which "Cancel" leaves without a question, or the arrow if it has `data-form`.
 * A screen that stays behind its own editor has `data-followed`: its fields may be saved by now.
 */
function hasTypedForm(): boolean {
  const hasCancel = document.querySelector('#mainMenuMobile .left')?.textContent.trim() === 'Cancel';
  const typed = '[data-typed]:not([type=search], [data-followed] *)';
  return !!document.querySelector((hasCancel ? '' : '[data-form] ') + typed);
}
