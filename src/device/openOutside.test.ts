/*
 * Checks that script, data, file, relative and empty URLs are refused, even after a leading space.
 */
import { openOutside } from './openOutside';

describe('openOutside', () => {
  it.each([
    'javascript:alert(1)',
    ' javascript:alert(1)',
    'data:text/html,x',
    'file:///etc/passwd',
    'bids/42',
    '',
  ])('refuses %j', (url) => expect(() => openOutside(url)).toThrow('Not a URL to open'));
});
