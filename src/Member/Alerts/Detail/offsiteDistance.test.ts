import { offsiteDistance } from './offsiteDistance';

it.each([
  [0.4, '0 yards', '0 meters'],
  [481.9, '527 yards', '482 meters'],
  [482.4, '0.3 miles', '482 meters'],
  [482.6, '0.3 miles', '0.5 km'],
  [1050, '0.7 miles', '1.1 km'],
  [2250, '1.4 miles', '2.3 km'],
])('%d m is %s or %s', (metres, english, metric) => {
  expect([offsiteDistance(metres, 'english'), offsiteDistance(metres, 'metric')]).toEqual([english, metric]);
});
