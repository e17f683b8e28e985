/** Names one change, so that the server recognises it when it arrives a second time after a lost reply. */
export const REQUEST_KEY_HEADER = 'Idempotency-Key';
