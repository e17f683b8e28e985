/*
 * Checks the calculated window prices and the way a user's own pair of prices is settled. Both are
 * plain functions, so each case is a row of inputs and expected figures.
 */
import { settlePrices } from './ownWindowPrices';
import { windowPrice, type WindowContext, type WindowWork } from './windowPrice';

/**
 * Neutral values: the base wage, middle ratings with a share of 0 and a factor of 1 leave the
 * rates of the tables as they are. Each case changes just what it is about.
 */
const context: WindowContext = {
  wage: 11.5,
  isMetric: false,
  isCommercial: false,
  accessibility: '3',
  condition: '3',
  adjustment: 1,
};
/**
 * Type "1" is for both sides, so the inside and outside rates add up: 2.85 + 2.85 = 5.70 at the
 * low end. A wage of 15 is 7 half units above 11.5 and adds 7 x 0.0357, which makes 7.12.
 */
const panes: WindowWork = { kind: 'standard', floor: 1, cleaningType: '1' };
const screens: WindowWork = { kind: 'screens', floor: 2 };
const gutters: WindowWork = { kind: 'gutters', floor: 1 };
const commercial = { isCommercial: true };

it.each<[string, WindowWork, number, Partial<WindowContext>, number[], number[]]>([
  ['10 panes', panes, 10, { wage: 15 }, [7.12, 7.87], [71, 79]],
  ['10 panes at a high wage', panes, 10, { wage: 23.4 }, [10.75, 11.88], [108, 119]],
  ['no panes', panes, 0, {}, [0, 0], [0, 0]],
  ['panes of a shop', panes, 10, commercial, [2.86, 3.16], [29, 32]],
  [
    'panes upstairs from outside',
    { ...panes, floor: 2, cleaningType: '2' },
    10,
    commercial,
    [1.9, 2.1],
    [19, 21],
  ],
  [
    'panes upstairs from inside',
    { ...panes, floor: 2, cleaningType: '3' },
    10,
    commercial,
    [1.43, 1.58],
    [14, 16],
  ],
  [
    'dirty panes that are hard to reach',
    panes,
    1,
    { accessibility: '5', condition: '4' },
    [6.13, 6.77],
    [6, 7],
  ],
  [
    'screens, however dirty the glass',
    screens,
    10,
    { accessibility: '5', condition: '5' },
    [1, 1.1],
    [10, 11],
  ],
  ['gutters, however hard to reach', gutters, 100, { accessibility: '5' }, [0.95, 1.05], [95, 105]],
  ['gutters upstairs', { ...gutters, floor: 2 }, 100, {}, [1.43, 1.58], [143, 158]],
  ['gutters by the metre', gutters, 30.48, { isMetric: true }, [3.12, 3.44], [95, 105]],
])('prices %s', (_, work, size, more, [low, high], [totalLow, totalHigh]) => {
  // Totals come from the rounded price of one piece: 1.58 x 10 = 15.8 gives 16.
  expect(windowPrice(work, size, { ...context, ...more })).toEqual({
    each: { low, high },
    total: { low: totalLow, high: totalHigh },
  });
});

// The price in `lead` decides the other. A pane total loses its cents first, so 150.75 becomes
// 150, and 150 / 12 = 12.50. Going the other way, 7 x 2.50 = 17.50 is rounded to 18, while gutters
// keep 152.25. Without a lead both prices stay.
it.each([
  ['standard', 12, { each: '', total: '150', lead: 'total' }, { each: '12.50', total: '150' }],
  ['standard', 12, { each: '9.00', total: '150.75', lead: 'total' }, { each: '12.50', total: '150' }],
  ['standard', 7, { each: '2.5', total: '', lead: 'each' }, { each: '2.50', total: '18' }],
  ['standard', 7, { each: '', total: '18', lead: 'each' }, { each: '', total: '' }],
  ['standard', 0, { each: '', total: '150', lead: 'total' }, { each: '', total: '150' }],
  ['standard', 7, { each: '.', total: '9', lead: 'each' }, { each: '', total: '' }],
  ['standard', 7, { each: '2.50', total: '99' }, { each: '2.50', total: '99' }],
  ['gutters', 60.9, { each: '2.5', total: '', lead: 'each' }, { each: '2.50', total: '152.25' }],
] as const)('settles the own price of %s for %d: %o', (kind, size, typed, settled) => {
  expect(settlePrices(kind, typed, size)).toEqual({ ...typed, ...settled });
});
