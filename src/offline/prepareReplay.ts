import { InjectionToken } from '@angular/core';

export interface PreparedReplay {
  /** What the queued request goes out with, for what could not be filled in without a connection. */
  body: string;
  /** What has to follow once the server has taken it. The request waits, and is repeated, until this has succeeded. */
  finish?(): Promise<void>;
}

/** Its own writes are part of the request (`IS_REPLAY`), or they would wait for it. */
export type PrepareReplay = (url: string, body: string) => Promise<PreparedReplay>;

export const PREPARE_REPLAY = new InjectionToken<PrepareReplay>('PREPARE_REPLAY', {
  factory: () => async (_url, body) => ({ body }),
});
