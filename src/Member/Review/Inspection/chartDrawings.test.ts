/*
 * Checks the plain options and descriptions that the drawing functions return, so nothing has to
 * be rendered. toMatchObject compares just the parts named here, which leaves layout free to
 * change.
 */
import { drawItemDonutChart, drawPerformanceByArea, drawScoreHistory } from './chartDrawings';

// Number() turns '82' into 82 for the bar, while the description gets its % from percentage().
it('draws percentages that came as texts as numbers, each band in its colour', () => {
  const shares = { meetExceedPercent: '82', marginalPercent: 10, needsAttentionPercent: '8' };
  const { option, description } = drawPerformanceByArea(shares);
  expect(option['series']).toMatchObject({
    data: [
      { value: 82, itemStyle: { color: '#00B050' } },
      { value: 10, itemStyle: { color: '#FDD215' } },
      { value: 8, itemStyle: { color: '#FF0000' } },
    ],
  });
  expect(description).toBe('Meets or Exceeds: 82%, Marginal: 10%, Attention Required: 8%');
});

// A count of '0' keeps its slice with value 0, because colours are matched to ratings by index,
// and hides only the label.
it('names only the levels that an item was rated at', () => {
  const ratings = [
    { name: 'Good', ratingCount: '3', color: '6aa121' },
    { name: 'Poor', ratingCount: '0', color: 'b3261e' },
  ];
  const { option } = drawItemDonutChart(ratings, ['#6aa121', '#b3261e']);
  expect(option['series']).toMatchObject({
    data: [
      { value: 3, itemStyle: { color: '#6aa121' }, label: { show: true } },
      { value: 0, label: { show: false } },
    ],
  });
});

// Number(null) would be 0 and draw a score of 0%, so null has to stay null.
it('keeps two inspections of one day apart, in the order given, and draws a missing score as none', () => {
  const history = [
    { score: '90', completedDate: '3-7-24' },
    { score: '70', completedDate: '3-7-24' },
    { score: null, completedDate: '3-8-24' },
  ];
  expect(drawScoreHistory(history, 'D/M')).toMatchObject({
    option: { xAxis: { type: 'category', data: ['7/3', '7/3', '8/3'] }, series: { data: [90, 70, null] } },
    description: '7/3: 90%, 7/3: 70%, 8/3: no score',
  });
});
