/*
 * Pins down how a paragraph is worded with its frequency, and how paragraphs join a line's text
 * without doubling.
 */
import { paragraphOf, withParagraphs } from './wordingText';

it('names the frequency of a paragraph, but not for work done once', () => {
  const text = 'Buffing';
  expect(paragraphOf({ text })).toBe('Buffing');
  expect(paragraphOf({ text, frequency: { id: '4', name: 'Monthly' } })).toBe('Buffing - Monthly:');
  expect(paragraphOf({ text, frequency: { id: '1', name: 'One Time' } })).toBe('Buffing');
});

// In the third case B is recognised behind web-style line breaks, which stay as they are, and only
// A is added.
it.each([
  [null, 'A\n\nB'],
  ['A', 'A\n\nB'],
  ['X\r\n\r\nB', 'X\r\n\r\nB\n\nA'],
  ['B\n\nA', 'B\n\nA'],
])('adds to %j only the paragraphs that it lacks', (wording, result) => {
  expect(withParagraphs(wording, ['A', 'B'])).toBe(result);
});
