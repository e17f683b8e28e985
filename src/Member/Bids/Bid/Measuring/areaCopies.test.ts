/*
 * Checks that areas are read one at a time, and that a fetch cut short by a lost signal is taken
 * up again after a sync. The stubbed room list leaves each read open until the test settles it, so
 * the test can see what has been asked for between two answers.
 */
import { TestBed } from '@angular/core/testing';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { CachedLists } from '@/offline/cachedLists';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { AreaCopies } from './areaCopies';

const areas = ['1', '2', '3'].map((id) => ({ id }));

/** With a server that answers only when told to. */
function start() {
  const reads: { id: string; answer: () => void; fail: () => void }[] = [];
  const getRooms = (_: unknown, id: string) =>
    new Promise((answer, fail) =>
      reads.push({ id, answer: () => answer([]), fail: () => fail(new Error()) }),
    );
  TestBed.configureTestingModule({
    providers: [
      AreaCopies,
      { provide: BidShell, useValue: { trade: moduleLookupConst.carpet, bid: () => ({ id: '9' }) } },
      { provide: RoomLists, useValue: { getRooms } },
      { provide: BrowserService, useValue: { isMobileApp: () => true } },
    ],
  });
  TestBed.inject(NetworkService).setOnline(true);
  // Takes the oldest open read off the list. It has to wait for it, as the next area is asked for
  // only some steps after the former answer.
  const next = async () => {
    await vi.waitFor(() => expect(reads).not.toHaveLength(0));
    return reads.shift()!;
  };
  // Replaced so that no real lists are fetched and the calls can be counted.
  const fetchIds = vi.spyOn(TestBed.inject(CachedLists), 'fetchIds').mockResolvedValue();
  return { copies: TestBed.inject(AreaCopies), reads, next, fetchIds };
}

it('reads one area at a time, however often the tab is opened', async () => {
  const { copies, reads, next, fetchIds } = start();
  // The visits queue up behind each other. The later two find all areas fetched and add no reads.
  const visits = [1, 2, 3].map(() => copies.fetch(areas));
  for (const { id } of areas) {
    const read = await next();
    // The empty list shows that no other area was asked for while this one was open.
    expect([read.id, reads]).toEqual([id, []]);
    read.answer();
  }
  await Promise.all(visits);
  // Rooms may have come since the first.
  expect(fetchIds).toHaveBeenCalledTimes(3);
});

it('reads what failed with the signal once that is back', async () => {
  const { copies, reads, next } = start();
  const fetching = copies.fetch(areas);
  (await next()).answer();
  const second = await next();
  // The signal goes before the read fails, so that the loop stops ahead of area 3 instead of
  // asking for it.
  TestBed.inject(NetworkService).setOnline(false);
  second.fail();
  await fetching;
  expect(reads).toEqual([]);

  TestBed.inject(NetworkService).setOnline(true);
  TestBed.inject(AppEvents).emit('syncComplete');
  // Area 1 was answered and is not read again; 2 failed and 3 was not reached.
  for (const id of ['2', '3']) {
    const read = await next();
    expect(read.id).toBe(id);
    read.answer();
  }
});
