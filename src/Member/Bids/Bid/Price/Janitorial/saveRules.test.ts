/*
 * Checks the rules for saving a worksheet: which hours are refused, what counts as an unsaved
 * change, and which members the saved row gets. The tables lay small changes over shared fixtures,
 * so a case names only what matters to it. Changing a fixture therefore shifts the expectations of
 * many cases.
 */
import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import { hasUnsavedChanges, hoursProblem, priceRecord } from './saveRules';
import type { JanitorialWorksheet } from './worksheet';

/**
 * Has no porter or custom task hours, so the cases about refused hours add their own.
 */
const clinic = {
  buildingFrequency: 5,
  hasBuildingHours: true,
  hoursPerYear: 1710,
  hoursPerDay: '8.6',
  dayPorterHrs: 0,
  customTaskHrs: 0,
};

const loaded = {
  hours: '8.6',
  wages: '10',
  taxes: '12.0',
  overhead: '50.0',
  otherExpenses: '25.00',
  profit: '10.5',
  finalPrice: '3500.00',
  finalRate: '18.79',
} as JanitorialWorksheet;

/**
 * Each part is rounded up to a tenth before adding: 2.31 becomes 2.4, and with 1.1 that makes 3.5.
 * The check itself uses the exact sum of 3.41, so 3.4 is refused and 3.5 passes.
 */
const combined = 'Day Porter and Custom Task(s) hours/day combined.<br> (3.5 hrs.)';

// Hours equal to the sum are refused too, as 2.0 against 2 shows. Zero or empty hours pass.
it.each([
  ['3.5', 2.31, 1.1, undefined],
  ['3.4', 2.31, 1.1, combined],
  ['2.1', 1, 1.1, 'Day Porter and Custom Task(s) hours/day combined.<br> (2.1 hrs.)'],
  ['2.0', 2, 0, 'Day Porter hours/day.<br> (2 hrs.)'],
  ['2.3', 0, 2.3, 'Custom Task(s) hours/day.<br> (2.3 hrs.)'],
  ['0', 2, 1, undefined],
  ['', 2, 1, undefined],
  ['1', 0, 0, undefined],
])('"%s" hours with %f of a porter and %f of custom tasks', (typed, dayPorterHrs, customTaskHrs, problem) => {
  expect(hoursProblem(typed, { ...clinic, dayPorterHrs, customTaskHrs })).toBe(
    problem && `Hours/day must be greater than<br>${problem}`,
  );
});

// Figures are compared as numbers, so '10.00' equals '10', and a change mark alone is no change.
// An emptied price is still text and does count.
it.each<[Partial<JanitorialWorksheet>, boolean]>([
  [{}, false],
  [{ wages: '10.00', overheadChange: true }, false],
  [{ wages: '10.5' }, true],
  [{ finalPrice: '' }, true],
  [{ taxes: '0.0' }, true],
])('%o counts as unsaved: %s', (typed, isUnsaved) => {
  expect(hasUnsavedChanges({ ...loaded, ...typed }, loaded)).toBe(isUnsaved);
});

/**
 * The cover letter is there to show that a price save leaves it out.
 */
const row: Proposal = { id: '9', useother: 'c', overheadchange: 'N', profitchange: 'N', coverletter: 'Dear' };

// The columns are the case's name, the edits over the loaded worksheet, the changes to the stored
// row, and the members expected in the record.
it.each<[string, Partial<JanitorialWorksheet>, Proposal, object]>([
  [
    'unchanged hours follow the recommended ones',
    {},
    {},
    { id: '9', userhours: '0.0', finalprice: '3500.00' },
  ],
  ['changed hours are kept', { hours: '9.0' }, {}, { userhours: '9.0' }],
  ['hours that the bid has are kept', {}, { userhours: '8.6' }, { userhours: '8.6' }],
  [
    '0 hours go back to the recommended ones, and the rate with them',
    { hours: '0.0', finalRate: '0.00' },
    { userhours: '5.0' },
    { userhours: '0.0', hourly_rate: '18.79' },
  ],
  ['a typed overhead is kept', { overhead: '40.0', overheadChange: true }, {}, { overheadchange: 'Y' }],
  ['one typed back to what it was is not', { overheadChange: true }, {}, { overheadchange: 'N' }],
  ['one that was only suggested anew is not', { overhead: '40.0' }, {}, { overheadchange: 'N' }],
  ['other expenses of 0 are kept', { otherExpenses: '0.00', otherChange: true }, {}, { useother: 'd' }],
  ['taxes of 0 are kept', { taxes: '0.0' }, {}, { taxes: '0.0', usetaxes: 'd' }],
])('%s', (_, typed, stored, expected) => {
  const bid = { ...row, ...stored };
  // The minimum profit of 100 is found in the default proposal because the custom one chooses 'c'.
  const proposals = { default: { minprofit: '100' }, custom: { useminprofit: 'c' }, bid };
  const record = priceRecord({ ...loaded, ...typed }, loaded, { building: clinic, proposals });
  expect(record).toMatchObject({ usewages: 'd', minprofit: 100, ...expected });
  expect(record).not.toHaveProperty('coverletter');
});

// Tested on the JSON text, since members that are undefined vanish there. The custom minimum of 5
// shows that it is held back even when set.
it('sends no entered price while the proposal names none', () => {
  const now = { ...loaded, finalPrice: undefined, finalRate: undefined };
  const proposals = { default: {}, custom: { minprofit: '5' }, bid: row };
  const record = priceRecord(now, loaded, { building: clinic, proposals });
  expect(JSON.stringify(record)).not.toMatch(/finalprice|hourly_rate|minprofit/);
});
