import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { signIn } from '@/offline/testing/fakePhone';
import { CountSaves } from './countSaves';
import { WriteBatch } from './writeBatch';

const saved: SaveResult = { outcome: 'saved', data: 1 };
const failed = (status: number): SaveResult => ({
  outcome: 'failed',
  failure: new RequestFailure('refused', status, 'No'),
});

function newBatch(): WriteBatch {
  signIn('7');
  return TestBed.runInInjectionContext(() => new WriteBatch());
}

it('a batch sends again only what failed', async () => {
  const batch = newBatch();
  const endings = { taken: saved, refused: failed(400), queued: { outcome: 'queued' }, unclear: failed(500) };
  const sent: string[] = [];
  const writes = (endingOf: (key: string) => unknown) =>
    Object.keys(endings).map((key) => ({
      key,
      send: () => (sent.push(key), Promise.resolve(endingOf(key) as SaveResult)),
    }));

  expect((await batch.send(writes((key) => endings[key as 'taken']))).outcome).toBe('failed');
  expect(Object.keys(endings).filter((key) => !batch.isSent(key))).toEqual(['refused']);

  sent.length = 0;
  expect((await batch.send(writes(() => saved))).outcome).toBe('queued');
  await batch.send(writes(() => saved));
  expect(sent).toEqual(['refused', 'unclear']);
});

it('a batch waits for one time-out, and sends the rest, as it is by then, with the next attempt', async () => {
  const [batch, sent] = [newBatch(), [] as string[]];
  const noReply: SaveResult = { outcome: 'failed', failure: new RequestFailure('notReached', 0, 'No reply') };
  const writes = (endings: SaveResult[]) =>
    endings.map((ending, key) => ({
      key: String(key),
      send: () => (sent.push(String(key)), Promise.resolve(ending)),
    }));

  expect((await batch.send(writes([failed(400), saved, noReply, noReply]))).outcome).toBe('failed');
  expect([sent.splice(0), batch.isSent('3')]).toEqual([['0', '1', '2'], false]);
  await batch.send(writes([saved, saved, saved, saved]));
  expect(sent).toEqual(['0', '2', '3']);
});

it('a batch sends nothing under the name of somebody who signs in meanwhile', async () => {
  const later = vi.fn();
  const first = { key: 'first', send: () => (signIn('8'), Promise.resolve(saved)) };
  await expect(newBatch().send([first, { key: 'later', send: later }])).rejects.toThrow('logged out');
  expect(later).not.toHaveBeenCalled();
});

describe('taps on a count', () => {
  /** Taps 1 and 2, and answers the requests in the order given. */
  async function tapTwice(replies: [request: number, SaveResult][]) {
    const showFailure = vi.fn();
    TestBed.configureTestingModule({ providers: [{ provide: OnlineGuard, useValue: { showFailure } }] });
    const requests: { value: number; answer: (result: SaveResult) => void }[] = [];
    let shown = 0;
    const taps = [1, 2].map((value) =>
      TestBed.inject(CountSaves).save('sinks', {
        from: value - 1,
        to: value,
        show: (count) => (shown = count),
        write: () => new Promise((answer) => requests.push({ value, answer })),
      }),
    );
    for (const [request, result] of replies) {
      await vi.waitFor(() => requests[request].answer(result));
    }
    await Promise.all(taps);
    return { sent: requests.map(({ value }) => value), failures: showFailure.mock.calls.length, shown };
  }

  // prettier-ignore
  it.each<[string, [number, SaveResult][], number[], number, number]>([
    ['replies in order', [[0, saved], [1, saved]], [1, 2], 0, 2],
    ['the older value arrives last', [[1, saved], [0, saved], [2, saved]], [1, 2, 2], 0, 2],
    ['only the older value fails', [[0, failed(500)], [1, saved]], [1, 2], 0, 2],
    ['both fail', [[0, failed(500)], [1, failed(500)]], [1, 2], 1, 0],
    ['only the newer value fails', [[0, saved], [1, failed(500)]], [1, 2], 1, 1],
  ])('%s', async (_, replies, sent, failures, shown) => {
    expect(await tapTwice(replies)).toEqual({ sent, failures, shown });
  });
});
