/** The dialog was dismissed, by Escape, the browser's back button or a forced log-out, so there is no answer to act on. */
export class DialogDismissed extends Error {
  override readonly name = 'DialogDismissed';
}

let dialogs = 0;

/** An open dialog, for its opener and for the dialog itself. */
export class DialogHandle<R = void> {
  private resolve!: (value: R) => void;
  private reject!: (reason: DialogDismissed) => void;
  private end: () => void = () => undefined;
  private hasEnded = false;

  /** The element with this id names the dialog for screen readers. */
  readonly titleId = `svDialogTitle${++dialogs}`;

  /** Resolves with the value the dialog closes with; rejects with DialogDismissed. */
  readonly result = new Promise<R>((resolve, reject) => {
    this.resolve = resolve;
    this.reject = reject;
  });

  constructor() {
    // Most openers don't wait for an answer; that is no error.
    this.result.catch(() => undefined);
  }

  /** For a dialog that waited for something: the user may have left it meanwhile. */
  get ended(): boolean {
    return this.hasEnded;
  }

  close(value: R): void {
    this.resolve(value);
    this.endOnce();
  }

  dismiss(): void {
    this.reject(new DialogDismissed());
    this.endOnce();
  }

  /** Ties the opened window to this handle. If the handle is closed already, the window is removed at once. */
  attach(removeWindow: () => void): void {
    this.end = removeWindow;
    if (this.hasEnded) removeWindow();
  }

  private endOnce(): void {
    if (this.hasEnded) return;
    this.hasEnded = true;
    this.end();
  }
}
