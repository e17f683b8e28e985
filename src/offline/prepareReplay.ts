import { InjectionToken } from '@angular/core';

/**
 * Gives the body that a queued request goes out with, for what could not be filled in without a connection. Its own writes
 * are part of that request (`IS_REPLAY`), or they would wait for it.
 */
export type PrepareReplay = (url: string, body: string) => Promise<string>;

export const PREPARE_REPLAY = new InjectionToken<PrepareReplay>('PREPARE_REPLAY', {
  factory: () => async (_url, body) => body,
});
