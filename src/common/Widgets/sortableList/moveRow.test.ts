/*
 * Checks moves around pinned rows, and the targets offered for each kind of move.
 */
import { moveRow, moveTargets } from './moveRow';

it.each([
  ['abc', 2, 0, 'cab'],
  ['abcP', 0, 2, 'bcaP'],
  ['PabQc', 0, 2, 'PbcQa'],
  ['aPbc', 1, 0, 'bPac'],
])('in %s, where P and Q are pinned, a move from %i to %i gives %s', (rows, from, to, moved) => {
  // For PabQc, the unpinned abc becomes bca, which then fills the places around P and Q.
  expect(moveRow([...rows], ['Q', 'P'], from, to).join('')).toBe(moved);
});

it('a move skips refused places, and ends at the last allowed one', () => {
  expect(moveTargets(5, [2, 3, 5, 7, 8])).toEqual({ top: 2, up: 3, down: 7, bottom: 8 });
  expect(moveTargets(2, [2, 3])).toEqual({ top: undefined, up: undefined, down: 3, bottom: 3 });
});
