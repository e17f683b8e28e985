/*
 * Checks which name is proposed beside the existing ones, and when a proposal may replace the text
 * in the field.
 */
import { expect, it } from 'vitest';
import { BidName, generateBidName } from './bidName';

/**
 * Longer than the 105 characters that `cut` leaves, so the cut and uncut rows differ.
 */
const long = 'x'.repeat(120);
const [create, copy, imported] = [{ cut: true }, { strip: true, cut: true }, {}];

// In the third row the existing names count as 7, 1 and 2, so the proposal is 7 + 1 = 8. Case is
// ignored for numbered names.
it.each([
  ['Office', ['Offices', 'Office - 2b'], create, 'Office'],
  ['Office', ['Office'], create, 'Office - 2'],
  ['Office', ['office - 7', 'Office', 'Office - 2'], create, 'Office - 8'],
  ['Office', ['office', 'Office - 0'], create, 'Office'],
  ['A+B (North)', ['A+B (North) - 4', 'AAB (North) - 9'], create, 'A+B (North) - 5'],
  [long, [long.slice(0, 105)], create, `${long.slice(0, 105)} - 2`],
  ['Office - 3', ['Office', 'Office - 3'], copy, 'Office - 4'],
  ['Office - 2', ['Office - 2', 'Office - 2 - 2'], imported, 'Office - 2 - 3'],
  [long, [long], imported, `${long} - 2`],
])('proposes for %s beside %j', (name, existing, options, proposal) => {
  expect(generateBidName(name, existing, options)).toBe(proposal);
});

// A blank text counts as cleared, so proposals are taken again, and a later one replaces an
// earlier one.
it('keeps a typed name until the field is cleared', () => {
  const name = new BidName();
  name.type('Spring Deep Clean');
  name.propose('Office');
  expect(name.text()).toBe('Spring Deep Clean');
  name.type(' ');
  name.propose('Office');
  name.propose('School');
  expect(name.text()).toBe('School');
});
