/**
 * Names one change, so that the server recognises it when it arrives a second time. A phone can't tell a lost
 * request from a lost reply, and sends again rather than lose work. That nothing is made twice therefore rests on
 * the server: it must store the key in one transaction with the change, and answer a known key as before. Where it
 * doesn't, a repeated create makes a second record, and a repeated save undoes what others changed meanwhile.
 */
export const REQUEST_KEY_HEADER = 'Idempotency-Key';

/** Not `randomUUID`, which a page lacks that is served without TLS, as to a phone in the developer's network. */
export function newRequestKey(): string {
  return [...crypto.getRandomValues(new Uint32Array(4))].map((part) => part.toString(36)).join('-');
}
