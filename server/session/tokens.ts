/*
 * Signs a user's accessId and passwordNumber into a token and reads them back, without storing
 * anything. Both read and hasExpired go through readSigned, which checks the signature before it
 * parses the body. A forged token therefore gives undefined and false, an expired one undefined
 * and true.
 */
import { createHmac, timingSafeEqual } from 'node:crypto';

export interface Claims {
  accessId: string;
  passwordNumber: number;
}

type DatedClaims = Claims & { exp: number };

/** Makes and reads the signed JSON Web Tokens that the app sends with its requests. */
export class Tokens {
  constructor(
    private readonly secret: string,
    /** In seconds. */
    public life: number,
  ) {}

  make({ accessId, passwordNumber }: Claims): string {
    const now = Math.floor(Date.now() / 1000);
    const body = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode({ accessId, passwordNumber, iat: now, exp: now + this.life })}`;
    return `${body}.${this.sign(body).toString('base64url')}`;
  }

  /** Gives nothing for a token that is forged, broken or past its time. */
  read(token: unknown): Claims | undefined {
    const claims = this.readSigned(token);
    return claims && isPast(claims) ? undefined : claims;
  }

  hasExpired(token: unknown): boolean {
    const claims = this.readSigned(token);
    return !!claims && isPast(claims);
  }

  private readSigned(token: unknown): DatedClaims | undefined {
    const [header, body, signature = ''] = String(token).split('.');
    const expected = this.sign(`${header}.${body}`);
    const given = Buffer.from(signature, 'base64url');
    // timingSafeEqual throws on unequal lengths, so these are compared first. A missing token
    // becomes the text "undefined", whose empty signature has 0 bytes against 32, and stops here.
    if (given.length !== expected.length || !timingSafeEqual(given, expected)) return undefined;
    return JSON.parse(Buffer.from(body, 'base64url').toString()) as DatedClaims;
  }

  private sign(text: string) {
    return createHmac('sha256', this.secret).update(text).digest();
  }
}

/**
 * With a life of 60, a token made at second 1000.9 gets exp 1060 and is past from 1060.0 on.
 */
const isPast = ({ exp }: DatedClaims) => exp <= Date.now() / 1000;
const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
