import { Location } from '@angular/common';
import {
  afterNextRender,
  ErrorHandler,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
  type Type,
} from '@angular/core';
import { firstValueFrom, from, timeout } from 'rxjs';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import { AppEvents } from '@/common/Utils/appEvents';
import { DialogHandle } from './dialogHandle';

/** What the opener hands to the dialog. */
export const DIALOG_DATA = new InjectionToken<unknown>('DIALOG_DATA');

type LoadDialog = () => Promise<Type<unknown>>;

export interface DialogSettings {
  /** CSS classes of the window, separated by spaces. */
  windowClass: string;
  data?: unknown;
  /** Escape dismisses the dialog. */
  escape?: boolean;
  /** A tap outside dismisses the dialog: for a menu. */
  tapOutside?: boolean;
  /** False for a dialog over another one, which has darkened the screen already. */
  dimmed?: boolean;
  /** Stays when the browser's own back button changes the screen under it; other dialogs are dismissed then. */
  lasting?: boolean;
  /**
   * For a dialog that may open while somebody types. `dialog`: the next blank or Enter presses none of its buttons.
   * `typing`: the focus stays in a text field.
   */
  focus?: 'dialog' | 'typing';
}

const notes = 'textarea, [contenteditable]';
const textFields = `input:not([type=checkbox], [type=radio]), ${notes}`;

/**
 * Opens dialogs whose code is fetched when first needed. A dialog injects DialogHandle to close itself and
 * DIALOG_DATA for what it was given.
 */
@Injectable({ providedIn: 'root' })
export class DialogOpener {
  private readonly injector = inject(Injector);
  private readonly events = inject(AppEvents);
  private readonly errors = inject(ErrorHandler);
  /** With the classes of their windows. */
  private readonly openDialogs = new Map<DialogHandle<never>, string>();
  private readonly anyOpen = signal(false);
  private readonly held = new Set<unknown>();

  /** Also while the code of one is being fetched, when no backdrop stops a tap on another button yet. */
  readonly isAnyOpen = this.anyOpen.asReadonly();

  /** Never the same dialog twice: that of a second tap counts as dismissed, also while the first one is fetched. */
  open<R = void>(load: LoadDialog, settings: DialogSettings): DialogHandle<R> {
    const handle = new DialogHandle<R>();
    if (this.isOpen(settings.windowClass)) handle.dismiss();
    else {
      this.start(() => inTime(load()), settings, handle).catch((error: unknown) => {
        this.errors.handleError(error);
        this.events.emit('dialogNotOpened');
      });
    }
    return handle;
  }

  /** For messages, of which several may be open. */
  openMessage<R = void>(load: LoadDialog, settings: DialogSettings): DialogHandle<R> {
    const handle = new DialogHandle<R>();
    void this.start(load, settings, handle);
    return handle;
  }

  /** Fetches a dialog's code ahead of time. Fails only without an answer: `open` tells why else it isn't there. */
  async fetch(load: LoadDialog): Promise<void> {
    await inTime(Promise.allSettled([import('@angular/cdk/dialog'), load()]));
  }

  /**
   * The dialogs that are open now outlast the browser's back button until the returned function is called. For a
   * save, whose result a dismissed dialog could no longer give to its opener.
   */
  holdOpen(): () => void {
    const handles = [...this.openDialogs.keys()];
    for (const handle of handles) this.held.add(handle);
    return () => handles.forEach((handle) => this.held.delete(handle));
  }

  /** For a forced log-out: no open question may still lead to an action. */
  dismissAll(): void {
    for (const handle of [...this.openDialogs.keys()]) handle.dismiss();
  }

  private isOpen(windowClass: string): boolean {
    return [...this.openDialogs].some(([handle, open]) => open === windowClass && !handle.ended);
  }

  private async start<R>(load: LoadDialog, settings: DialogSettings, handle: DialogHandle<R>): Promise<void> {
    const entry = handle as unknown as DialogHandle<never>;
    this.openDialogs.set(entry, settings.windowClass);
    this.anyOpen.set(true);
    const forget = () => {
      this.openDialogs.delete(entry);
      this.anyOpen.set(this.openDialogs.size > 0);
    };
    handle.result.then(forget, forget);
    try {
      await this.show(load, settings, handle);
    } catch (error) {
      handle.dismiss();
      throw error;
    }
  }

  private async show<R>(load: LoadDialog, settings: DialogSettings, handle: DialogHandle<R>): Promise<void> {
    const [{ Dialog }, component] = await Promise.all([import('@angular/cdk/dialog'), load()]);
    if (handle.ended) return;
    const window = this.injector.get(Dialog).open(component, {
      disableClose: true,
      closeOnNavigation: false,
      ariaLabelledBy: handle.titleId,
      autoFocus: focusTarget(settings),
      panelClass: ['svDialog', ...settings.windowClass.split(' ').filter(Boolean)],
      backdropClass: settings.dimmed === false ? 'svClearBackdrop' : 'svDialogBackdrop',
      providers: [
        { provide: DialogHandle, useValue: handle },
        { provide: DIALOG_DATA, useValue: settings.data },
      ],
    });
    // In the last phase: by then the first control has got the focus. A sync with nothing to send may have ended too.
    const read = () => {
      if (!handle.ended) showBeginning(window.overlayRef.overlayElement);
    };
    afterNextRender({ read }, { injector: this.injector });
    const goingBack = settings.lasting
      ? undefined
      : this.injector.get(Location).subscribe(() => {
          if (!this.held.has(handle)) handle.dismiss();
        });
    handle.attach(() => {
      goingBack?.unsubscribe();
      window.close();
    });
    if (settings.tapOutside) window.backdropClick.subscribe(() => handle.dismiss());
    if (settings.escape) {
      window.keydownEvents.subscribe((event) => {
        if (event.key === 'Escape') handle.dismiss();
      });
    }
  }
}

/** A browser sets no limit to how long a file may take. */
function inTime<T>(code: Promise<T>): Promise<T> {
  return firstValueFrom(from(code).pipe(timeout(requestTimeLimit)));
}

/** The library has no value for leaving the focus where it is, but does so when a selector finds nothing. */
function focusTarget({ focus }: DialogSettings): string {
  const { activeElement } = document;
  if (focus === 'typing' && activeElement?.matches(textFields)) return 'none';
  // Somebody may still be writing a note, and the next blank would press the first button.
  return focus || activeElement?.matches(notes) ? 'dialog' : 'first-tabbable';
}

/** Where the focus on the first control has scrolled the text above it away, the dialog itself gets the focus. */
function showBeginning(pane: HTMLElement): void {
  const dialog = pane.querySelector<HTMLElement>('.cdk-dialog-container');
  if (!dialog?.scrollTop) return;
  dialog.focus();
  dialog.scrollTop = 0;
}
