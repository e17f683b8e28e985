/*
 * Checks that line breaks become markup in typed text and vanish from rich-editor markup, and that
 * typed angle brackets are escaped.
 */
import { bodyMarkup } from './bodyMarkup';

it.each([
  [{ message: null }, ''],
  [{ message: 'One\r\nTwo\n\nThree' }, 'One<br>Two<br><br>Three'],
  [{ message: 'Gate <A>\nDog' }, 'Gate &lt;A&gt;<br>Dog'],
  [
    { message: '<p>A b</p>\n<ul>\r\n\t<li>c</li> <li>d</li></ul>', isCKEditor: true },
    '<p>A b</p><ul><li>c</li><li>d</li></ul>',
  ],
])('prepares %j', (body, markup) => expect(bodyMarkup(body)).toBe(markup));
