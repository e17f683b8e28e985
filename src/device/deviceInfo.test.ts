/*
 * Checks the system named for sample user agents, including an iPhone's that also contains "Mac OS
 * X", an Android one that also contains "Linux", and one that names no system.
 */
import { platformNameOf } from './deviceInfo';

describe('platformNameOf', () => {
  it.each([
    ['iOS', 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X) AppleWebKit/605.1.15'],
    ['Android', 'Mozilla/5.0 (Linux; Android 16; Pixel 9) AppleWebKit/537.36 Chrome/140.0.0.0 Mobile'],
    ['Windows', 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36'],
    ['macOS', 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15'],
    ['Linux', 'Mozilla/5.0 (X11; Linux x86_64)'],
    ['Linux', 'Mozilla/5.0 (X11; CrOS x86_64 14541.0.0)'],
    ['', 'Mozilla/5.0'],
  ])('%s', (name, userAgent) => expect(platformNameOf(userAgent)).toBe(name));
});
