import { InjectionToken } from '@angular/core';

/** What a kind of record that is made offline adds to every sync. */
export interface Uploader {
  /** Sends what was made offline, in its own order. A row leaves the phone only after the server has it. */
  sync(): Promise<void>;
  /** Reads again what its screens need offline; the answers are kept by themselves. */
  cacheQueries(): Promise<void>;
}

export const UPLOADERS = new InjectionToken<Uploader[]>('UPLOADERS');
