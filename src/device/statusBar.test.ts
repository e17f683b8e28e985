/*
 * Feeds browser identifications to `reachesBelowBar`: Chrome 140 meets the threshold, 138 falls
 * short, and the iPhone, which names no Chrome version, counts as reaching below.
 */
import { reachesBelowBar } from './statusBar';

it.each([
  ['Mozilla/5.0 (Linux; Android 15; Pixel 9; wv) Chrome/140.0.7339.51 Mobile Safari/537.36', true],
  ['Mozilla/5.0 (Linux; Android 9; SM-G950F; wv) Chrome/138.0.7204.179 Mobile Safari/537.36', false],
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X) AppleWebKit/605.1.15', true],
])('%s: the page reaches below the status bar: %s', (userAgent, reaches) =>
  expect(reachesBelowBar(userAgent)).toBe(reaches),
);
