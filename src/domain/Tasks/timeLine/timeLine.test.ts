/*
 * Checks how stored and waiting entries merge, in several device time zones, since the dates are
 * written both with and without a zone and must still compare alike.
 */
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { timeLineOf, type ShownEntry } from './timeLine';

const by = { type: 'comment', userAccessId: '64' };

onPhonesAroundTheWorld(() => {
  it('puts the entries of the phone among those of the server by their time, and none of them twice', () => {
    const stored = [
      { ...by, id: '1', date: '2026/12/28 17:00:00', comment: 'older' },
      { ...by, id: '2', date: '2026/12/28 17:00:09', comment: 'sent' },
      { ...by, id: '3', date: '2026-12-28T17:00:20', comment: 'latest' },
    ];
    const waiting = [
      { ...by, localHistoryId: 7, date: '2026-12-28T17:00:10.000Z', comment: 'newer' },
      { ...by, localHistoryId: 8, date: '2026-12-28T17:00:09.000Z', comment: 'sent' },
    ];
    const line = timeLineOf<ShownEntry>(
      { entries: stored, images: [] },
      {
        entries: waiting,
        sent: new Set([8]),
        images: [],
        deletedEntries: new Set(),
        deletedImages: new Set(),
      },
    );
    // Row 8 equals stored entry 2 in second, type, user and text, so one of the two is dropped.
    // The seconds 20, 10, 9 and 0 then give the order.
    expect(line.map(({ entry }) => entry.comment)).toEqual(['latest', 'newer', 'sent', 'older']);
  });
});
