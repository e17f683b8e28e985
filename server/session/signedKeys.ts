import { createHmac, timingSafeEqual } from 'node:crypto';

/**
 * Keys that open one thing to people without an account. A key names it under a signature, so nobody can guess one
 * or change one into another.
 */
export class SignedKeys {
  constructor(private readonly secret: string) {}

  /** The same value gives the same key. A key of one purpose opens nothing of another. */
  make(purpose: string, value: object): string {
    const body = Buffer.from(JSON.stringify(value)).toString('base64url');
    return `${body}.${this.sign(purpose, body).toString('base64url')}`;
  }

  /** Gives nothing for a key that was made up or changed. */
  read<T>(purpose: string, key: unknown): T | undefined {
    const [body, signature = '', ...more] = String(key).split('.');
    const expected = this.sign(purpose, body);
    const given = Buffer.from(signature, 'base64url');
    if (more.length || given.length !== expected.length || !timingSafeEqual(given, expected))
      return undefined;
    return JSON.parse(Buffer.from(body, 'base64url').toString()) as T;
  }

  private sign(purpose: string, body: string): Buffer {
    return createHmac('sha256', `${purpose} ${this.secret}`).update(body).digest();
  }
}
