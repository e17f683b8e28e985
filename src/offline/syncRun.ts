/** What has failed in so many is set aside. */
export const mostFailedSyncs = 3;

/** One pass over what waits: first the queue, then the uploaders. */
export class SyncRun {
  /** Nothing more is sent in it. */
  isOver = false;
  /** Something is left that a quiet retry may send. */
  needsRetry = false;
  /** Milliseconds that went by in vain, for requests that have failed. */
  waited = 0;
  /** How many have failed in it, by table. */
  readonly failures = new Map<string, number>();
  onSlow!: () => void;
  /** Resolves while it waits for what may take longer than anybody should have to watch: a picture, or the web site. */
  readonly isSlow = new Promise<void>((resolve) => (this.onSlow = resolve));
  /** The keys that have failed in it. A second try in one run is no second failed sync. */
  readonly failed = new Set<string>();

  /**
   * - full: tries everything, while its dialog covers the app
   * - quiet: leaves out what was refused and what rests, and costs next to nothing while a server is down
   * - ahead: what a write has to follow that was made at `since`. Nothing is tried again in it that has hung after that.
   */
  constructor(
    readonly kind: 'full' | 'quiet' | 'ahead',
    readonly owner: string,
    readonly since = Infinity,
  ) {}

  end(): void {
    this.isOver = true;
    this.needsRetry = true;
  }
}
