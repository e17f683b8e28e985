/*
 * Checks how several writes are sent in turn: a `WriteBatch` of keyed writes, and `CountSaves` for
 * quick taps on one count. The `send` and `write` functions note what goes out and answer with
 * prepared results, so a test compares the requests with the outcome. A batch remembers its keys
 * between calls of `send`, while taps are gathered behind the request under way. Both stop when
 * somebody else signs in.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { LogoutService } from '@/common/Account/logoutService';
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

/**
 * Signs in first, as the batch belongs to that user. The injection context lets the constructor
 * call `inject`.
 */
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
  // The 500 counts as sent, since the server may have taken it, and yet it goes out again below.
  expect(Object.keys(endings).filter((key) => !batch.isSent(key))).toEqual(['refused']);

  sent.length = 0;
  // All that is sent now is saved, but the write queued in the first round still decides the
  // outcome.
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
  // The refusal of 0 does not stop the batch. The missing reply to 2 does, so 3 is not tried.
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
  /** Taps up to 3 and logs out at once, and answers the requests in turn. Each leaves when `prepare` is done. */
  async function tapThrice(replies: SaveResult[], prepare?: () => Promise<void>) {
    const showFailure = vi.fn();
    const finishFirst = vi.fn<LogoutService['finishFirst']>();
    TestBed.configureTestingModule({
      providers: [
        { provide: OnlineGuard, useValue: { showFailure } },
        { provide: LogoutService, useValue: { finishFirst } },
      ],
    });
    signIn('7');
    const saves = TestBed.inject(CountSaves);
    const sent: number[] = [];
    let shown = 0;
    // No await between the taps, so all come before the first reply. Without `prepare` the first
    // leaves with 1, and the other two go as one request with 3.
    for (const to of [1, 2, 3]) {
      void saves.save('sinks', {
        from: to - 1,
        to,
        show: (count) => (shown = count),
        write: async (newest) => {
          if (prepare) await prepare();
          // `push` gives the new length, so the first request gets reply 0. `newest()` is called
          // before it, and nothing is noted if that throws.
          const reply = replies[sent.push(newest()) - 1];
          await Promise.resolve();
          return reply;
        },
      });
      expect(shown).toBe(to);
    }
    // Runs what the last tap asked the log-out to wait for.
    await finishFirst.mock.lastCall![0]();
    return { sent, failures: showFailure.mock.calls.length, shown };
  }

  // prettier-ignore
  it.each<[string, SaveResult[], number[], number, number]>([
    ['all are saved', [saved, saved], [1, 3], 0, 3],
    ['only the first fails', [failed(500), saved], [1, 3], 0, 3],
    ['all fail', [failed(500), failed(500)], [1, 3], 1, 0],
    ['only the rest fails', [saved, failed(500)], [1, 3], 1, 1],
  ])('%s', async (_, replies, sent, failures, shown) => {
    // A failure goes back to the last saved count: 0 when both fail, 1 when just the second does.
    // A failed first request is not told when the second brings the newest count.
    expect(await tapThrice(replies)).toEqual({ sent, failures, shown });
  });

  it('are neither sent nor told about under the name of somebody who signs in meanwhile', async () => {
    const signInOther = async () => {
      await Promise.resolve();
      signIn('8');
    };
    expect(await tapThrice([failed(500)], signInOther)).toEqual({ sent: [], failures: 0, shown: 3 });
  });

  it('go out together when the request leaves late', async () => {
    // All taps are in when `newest()` is asked, so 3 goes at once and one reply is enough.
    expect(await tapThrice([saved], () => Promise.resolve())).toEqual({ sent: [3], failures: 0, shown: 3 });
  });
});
