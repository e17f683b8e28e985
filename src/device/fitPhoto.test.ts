/*
 * Checks that photos shrink to fit the limits but never grow.
 */
import { fittedSize } from './fitPhoto';

describe('fittedSize', () => {
  const limits = { width: 900, height: 900 };

  // The line scales by 900 / 9000 = 0.1, so its height of 2 becomes 0.2, rounds to 0 and is raised
  // to 1.
  it.each([
    ['a wide photo', { width: 4000, height: 3000 }, { width: 900, height: 675 }],
    ['a tall photo', { width: 3000, height: 4000 }, { width: 675, height: 900 }],
    ['a small photo stays as it is', { width: 640, height: 480 }, { width: 640, height: 480 }],
    ['a line keeps a pixel', { width: 9000, height: 2 }, { width: 900, height: 1 }],
  ])('%s', (_, natural, expected) => expect(fittedSize(natural, limits)).toEqual(expected));
});
