/*
 * Checks the conversion of typed text to markup, and that text which already is markup isn't
 * converted twice.
 */
import { typedMarkup, withTypedLines } from './typedMarkup';

it.each([
  [
    'Lobby first\r\nthen the stairs\n\nKeys & alarm',
    'Lobby first<br>then the stairs<br><br>Keys &amp; alarm',
  ],
  ['Gate <A>, if 5 < 6', 'Gate &lt;A&gt;, if 5 &lt; 6'],
  ["Don't use bleach", "Don't use bleach"],
])('makes %j markup', (typed, markup) => {
  expect(typedMarkup(typed)).toBe(markup);
  // What is stored so is shown as it is.
  expect(withTypedLines(markup)).toBe(markup);
});

// `b` makes no lines, so the line break after it turns into a `br`; after a `br` it stays as it
// is.
it.each([
  ['Gate <A>\nDog & cat', 'Gate &lt;A&gt;<br>Dog &amp; cat'],
  ['Lobby <b>first</b>\nthen the stairs', 'Lobby <b>first</b><br>then the stairs'],
  ['Lobby<br>\nStairs', 'Lobby<br>\nStairs'],
  ['<ul>\n<li>Lobby</li>\n</ul>', '<ul>\n<li>Lobby</li>\n</ul>'],
  [null, ''],
])('shows the lines of %j', (stored, markup) => expect(withTypedLines(stored)).toBe(markup));
