import { SignInLoop } from './signInLoop';

const hour = 3600;
const byHand = undefined;

afterEach(() => void vi.useRealTimers());

// Each entry is one session: how many seconds it lasted after an automatic sign-in.
it.each([
  ['two that end at once', [1, 1], true],
  ['one that ends at once', [byHand, 1], false],
  ['tokens that expire in their time', [2 * hour, 2 * hour, 2 * hour], false],
  ['one that lasted in between', [1, hour, 1], false],
  ['one begun by hand in between', [1, byHand, 1], false],
])('sessions: %s', (_name, sessions, isLooping) => {
  vi.useFakeTimers();
  const loop = new SignInLoop();
  for (const seconds of sessions) {
    if (seconds !== byHand) loop.noteAutomaticSignIn();
    vi.advanceTimersByTime((seconds ?? 1) * 1000);
    loop.noteSessionEnd();
  }
  expect(loop.takeIsLooping()).toBe(isLooping);
  expect(loop.takeIsLooping()).toBe(false);
});
