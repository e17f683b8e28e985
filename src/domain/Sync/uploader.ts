import { InjectionToken } from '@angular/core';

/** What a kind of record that is made offline adds to every sync. */
export interface Uploader {
  /** Sends what was made offline, in its own order: RowUpload does it for one table. */
  sync(): Promise<void>;
  /** Reads again what its screens need offline; the answers are kept by themselves. */
  cacheQueries(): Promise<void>;
}

/** Each is injected into this list and not provided in `main.ts`, so that it comes with the sync's code. */
export const UPLOADERS = new InjectionToken<Uploader[]>('UPLOADERS', { factory: () => [] });
