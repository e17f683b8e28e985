/*
 * Hashes passwords with scrypt and a fresh random salt, so equal passwords get different hashes,
 * and checks one by deriving again with the stored salt.
 */
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

/** Gives "salt:key"; only this is ever stored. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await derive(password, salt, 32)).toString('hex')}`;
}

export async function matchesPassword(password: string, hash: string): Promise<boolean> {
  const [salt, key] = hash.split(':').map((part) => Buffer.from(part, 'hex'));
  // Derives `key.length` bytes, since `timingSafeEqual` throws on buffers of unequal length.
  return timingSafeEqual(key, await derive(password, salt, key.length));
}
