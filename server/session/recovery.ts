import { randomBytes, randomInt } from 'node:crypto';
import { Refusal } from '../refusal.ts';

const minute = 60_000;
const triesAnHour = 10;

interface Link {
  accessId: string;
  until: number;
}

/**
 * Who may set which password. A code or a link opens this for one server session, one login, one time and
 * ten minutes. Nothing of it is kept over a restart: people ask for another code.
 */
export class Recovery {
  private readonly codes = new Map<string, { code: string; until: number }>();
  private readonly tries = new Map<string, { count: number; until: number }>();
  private readonly links = new Map<string, Link>();
  private readonly verified = new Map<string, Link>();

  codeFor(accessId: string): string {
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    this.codes.set(accessId, { code, until: Date.now() + 10 * minute });
    return code;
  }

  /** Tries are counted for the login and not for the code, so asking for more codes buys no more guesses. */
  verifyCode(sessionKey: string, accessId: string, code: string): boolean {
    const tries = this.tries.get(accessId);
    const count = tries && tries.until > Date.now() ? tries.count + 1 : 1;
    this.tries.set(accessId, { count, until: count === 1 ? Date.now() + 60 * minute : tries!.until });
    if (count > triesAnHour) throw new Refusal(429, 'Too many tries. Please try again in an hour.');
    const known = this.codes.get(accessId);
    if (!known || known.until < Date.now() || known.code !== code) return false;
    this.codes.delete(accessId);
    this.allow(sessionKey, accessId);
    return true;
  }

  linkFor(accessId: string, life = 24 * 60 * minute): string {
    const hash = randomBytes(24).toString('hex');
    this.links.set(hash, { accessId, until: Date.now() + life });
    return hash;
  }

  /** Gives the login that a link names, "expired", or nothing for a link that never was. */
  verifyLink(sessionKey: string, hash: string): string | undefined {
    const link = this.links.get(hash);
    if (!link) return undefined;
    if (link.until < Date.now()) return 'expired';
    this.allow(sessionKey, link.accessId);
    return link.accessId;
  }

  /** Throws unless this session has just proved that the login is its own. */
  requireProof(sessionKey: string, accessId: string) {
    const proof = this.verified.get(sessionKey);
    if (!proof || proof.accessId !== accessId || proof.until < Date.now()) {
      throw new Refusal(403, 'Enter the code again');
    }
  }

  /** The same, and uses the proof up. */
  use(sessionKey: string, accessId: string) {
    this.requireProof(sessionKey, accessId);
    this.verified.delete(sessionKey);
    for (const [hash, link] of this.links) if (link.accessId === accessId) this.links.delete(hash);
  }

  private allow(sessionKey: string, accessId: string) {
    this.verified.set(sessionKey, { accessId, until: Date.now() + 10 * minute });
  }
}
