/*
 * Checks the text that is left of markup and of typed notes, line breaks included.
 */
import { plainText } from './plainText';

// "Alarm" is followed by two runs of block edges, each with a `br` in front; each run gives one
// line break, hence the empty line.
it.each([
  [
    'Use the quiet machine.<br>Put up the <b>wet floor</b> signs.',
    'Use the quiet machine.\nPut up the wet floor signs.',
  ],
  ['Keys<div>Alarm<br></div><div><br></div><div>Dogs</div>', 'Keys\nAlarm\n\nDogs'],
  ['<ul><li>Tom &amp; Ann</li><li>5&nbsp;&lt;&nbsp;6</li></ul>', 'Tom & Ann\n5 < 6'],
  [
    'Typed\non two lines<style>p { color: red }</style><img src="x" onerror="alert(1)">',
    'Typed\non two lines',
  ],
  ['Lobby<br>\nStairs <b>and\nlift</b>', 'Lobby\nStairs and lift'],
  ['Gate <A>\nDog', 'Gate <A>\nDog'],
  [null, ''],
])('reads %j', (markup, text) => expect(plainText(markup)).toBe(text));
