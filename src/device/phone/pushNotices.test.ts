/*
 * Feeds `noticeOf` the count in its different places and forms; the data must come back unchanged
 * each time.
 */
import { noticeOf } from './pushNotices';

describe('noticeOf', () => {
  it.each([
    ['a number sent as text', { id: '7', count: '3' }, 3],
    ['zero, which clears the icon', { count: 0 }, 0],
    ['where an iPhone keeps it', { aps: { badge: 5 } }, 5],
    ['none', { id: '7' }, undefined],
    ['no number', { count: 'many' }, undefined],
  ])('reads the count: %s', (_, data, count) =>
    expect(noticeOf(data)).toEqual({ data, ...(count !== undefined && { count }) }),
  );
});
