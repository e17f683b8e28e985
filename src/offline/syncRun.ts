/** What has failed in so many is set aside. */
export const mostFailedSyncs = 3;

/** One pass over what waits: first the queue, then the uploaders. */
export class SyncRun {
  /** Nothing more is sent in it. */
  isOver = false;
  /** Something is left that a quiet retry may send. */
  needsRetry = false;
  /** Requests in a row that got no reply. */
  timeOuts = 0;
  /** The keys that have failed in it. A second try in one run is no second failed sync. */
  readonly failed = new Set<string>();

  /** A full sync tries everything. A quiet one leaves out what was refused. */
  constructor(
    readonly kind: 'full' | 'quiet',
    readonly owner: string,
  ) {}

  end(): void {
    this.isOver = true;
    this.needsRetry = true;
  }
}
