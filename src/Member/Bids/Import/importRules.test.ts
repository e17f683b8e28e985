/*
 * Checks the import rules trade by trade: which messages a form gives, and exactly which request
 * data it turns into. The choices are built by replaying a string of taps on a trade's form.
 */
import { expect, it } from 'vitest';
import { moduleLookupConst as trades, type TradeKey } from '@/wiring/tradeTable';
import { choicesAfter, home, weekly } from '../NewBid/testing/choices';
import { importData, importMessages } from './importRules';

/**
 * Complete except for the choices, so any message in the tests that spread it comes from the
 * trade's own questions.
 */
const chosen = { source: trades.maid, existing: { id: '9', name: 'Office' }, name: 'Office - 2' };

it('names all that an untouched form lacks', () => {
  expect(importMessages(trades.janitorial, { name: '', choices: choicesAfter('janitorial') })).toEqual([
    'Select Module to Import from',
    'Select an Existing Bid',
    'Enter a Bid Name',
    'Select Frequency',
  ]);
});

it.each<[TradeKey, string, string[]]>([
  ['maid', '40 41', ['Select Frequency (Maid)']],
  ['maid', '40 46', []],
  ['maid', '41', []],
  ['tile', '38@4 40', []],
])('checks %s after %s', (key, taps, messages) => {
  // The trade under test is the target; the source stays `maid` in every row.
  expect(importMessages(trades[key], { ...chosen, choices: choicesAfter(key, taps, home) })).toEqual(
    messages,
  );
});

// Only the carpet rows have an `indexNum`.
// prettier-ignore
it.each<[TradeKey, string, object, object]>([
  ['janitorial', '', weekly, { frequency: '1' }],
  ['maid', '40 45 42 -40', home, { numWorkTypes: 7, Report__bathrooms: 2.5, Report__bedrooms: 3, Worktype_6: '42' }],
  ['carpet', '12@4', {}, { numWorkTypes: 3, Worktype_6: '12', frequency_6: '4' }],
  ['tile', '38@4 40', {}, { numWorkTypes: 6, Worktype_5: '38', frequency_5: '4', Worktype_6: '40' }],
])('asks for a %s bid', (key, taps, more, own) => {
  const head = { fromAngular: true, fromImport: 'maidService', newName: 'Office - 2', reportId: '9' };
  const data = importData({ ...chosen, choices: choicesAfter(key, taps, more) });
  // Comparing the JSON text leaves out undefined fields, as the request does, and also pins the
  // order of the keys.
  expect(JSON.stringify(data)).toBe(JSON.stringify({ ...head, ...own }));
});
