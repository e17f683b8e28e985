import { jwtDecode } from 'jwt-decode';

/** Whole seconds until the token runs out, zero or less when it has; nothing for a token that can't be read. */
export function tokenSecondsLeft(token: string, now = Date.now()): number | undefined {
  try {
    const { exp } = jwtDecode(token);
    return exp === undefined ? undefined : Math.floor(exp) - Math.floor(now / 1000);
  } catch {
    return undefined;
  }
}

export const isExpired = (token: string): boolean => (tokenSecondsLeft(token) ?? 1) <= 0;
