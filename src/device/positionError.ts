/**
 * An error that carries the reason as a value, so callers needn't read the message.
 */
export type PositionFailure = 'denied' | 'unavailable' | 'timeout' | 'unknown';

export class PositionError extends Error {
  override readonly name = 'PositionError';

  constructor(readonly reason: PositionFailure) {
    super(`No position: ${reason}`);
  }
}
