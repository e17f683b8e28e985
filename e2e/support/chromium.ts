import { execFileSync } from 'node:child_process';

/** The system's own browser: CHROMIUM names another one. */
export function chromiumPath(): string {
  const names = [process.env['CHROMIUM'], 'chromium', 'chromium-browser', 'google-chrome'];
  for (const name of names) {
    if (!name) continue;
    try {
      return execFileSync('which', [name], { encoding: 'utf8' }).trim();
    } catch {
      // Try the next one.
    }
  }
  throw new Error('No Chromium found: install it, or name yours with CHROMIUM=/path/to/chromium');
}
