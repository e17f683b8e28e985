/*
 * Holds an action open by keeping its `reject`, so that a second call meets a running one.
 */
import { runOnce } from './runOnce';

it('ignores a second tap until the first has ended, also when it fails', async () => {
  const taps: string[] = [];
  let fail!: (reason: Error) => void;
  const save = runOnce((name: string) => {
    taps.push(name);
    return new Promise<void>((_, reject) => (fail = reject));
  });

  const first = save('first');
  await save('second');
  expect(save.busy()).toBe(true);
  fail(new Error('no'));
  await expect(first).rejects.toThrow('no');
  // The action starts before `run` first waits, so `taps` has this name without an await.
  void save('third').catch(() => undefined);
  expect(taps).toEqual(['first', 'third']);
});
