/*
 * Tests how the login screen signs in by itself, and when it must hold back, against a simulated
 * server and simulated timers. Most tests start the app, show the screen and then let `answer`
 * move time on while it replies to requests. What `answer` returns is the evidence: the word
 * saveCredentials in it means that a sign-in was sent. Since time moves only when a test moves it,
 * waits of many seconds cost next to nothing.
 */
import type { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { LogoutService } from '@/common/Account/logoutService';
import { SignInLoop } from '@/common/Account/signInLoop';
import { startApp, tokenFor } from '@/common/Account/testing/signedInApp';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { maintenanceMarker } from '@/wiring/settings';
import { incomingAlertConst } from '@/wiring/storageKeys';
import { LoginController } from './login';

/**
 * The fifth line carries the maintenance flag, here 0 for an open service; the lines before it
 * only keep it in its place.
 */
const openNotice = ['', '', '', '', 'on:0', 'a:', 'b:'].join('\n');

/** Answers what the screen asks, for that many milliseconds; `answers` by a word of address or body. */
async function answer(
  http: HttpTestingController,
  answers: Record<string, string | undefined>,
  duration = 20_000,
) {
  const asked: string[] = [];
  const handle = (request: TestRequest) => {
    const { url, body } = request.request;
    // The first word found wins, in the order of the answers' keys, so a request that contains two
    // of them counts for the earlier one.
    const word = Object.keys(answers).find((name) => `${url} ${String(body)}`.includes(name));
    // Matching has already taken the request out of the queue, so one that nobody names stays
    // unanswered for good and is not reported.
    if (!word) return;
    asked.push(word);
    const reply = answers[word];
    // A word whose answer is undefined is reported but left hanging, as on a dead connection.
    if (reply !== undefined) request.flush(reply);
  };
  // Goes in steps of 100 ms, so that a request caused by one reply is met in the next round; 3000
  // ms make 30 rounds.
  for (let time = 0; time < duration; time += 100) {
    http.match(() => true).forEach(handle);
    await vi.advanceTimersByTimeAsync(100);
  }
  return asked;
}

/** A service that is open, and leaves the sign-in itself unanswered. */
const untilSignIn = (changes = {}) => ({
  'maintenance.txt': openNotice,
  logout: 'true',
  'session.php': '{}',
  saveCredentials: undefined,
  ...changes,
});

const show = async () => {
  const fixture = TestBed.createComponent(LoginController);
  // Lets the screen's first steps run, so that its opening requests are waiting when the test goes
  // on.
  await vi.advanceTimersByTimeAsync(10);
  return fixture.nativeElement as HTMLElement;
};

beforeEach(() => {
  // Date stays real, so the simulated seconds don't age a token.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => void vi.useRealTimers());

it('signs in by itself only after the former session has ended at the server', async () => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  await show();
  // Taking the request here keeps it from `answer`, which leaves the test to decide when the
  // log-out ends.
  const [logout] = http.match((request) => String(request.body).includes('logout=true'));
  const answers = untilSignIn();
  // Three seconds pass with only the notice asked for: the sign-in is waiting for the log-out.
  expect(await answer(http, answers, 3000)).toEqual(['maintenance.txt']);
  logout.flush('true');
  expect(await answer(http, answers, 500)).toContain('saveCredentials');
});

it('does not wait for ever for the end of the former session', async () => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  await show();
  // The log-out is never answered, yet the sign-in must go out within seven seconds.
  expect(await answer(http, untilSignIn({ logout: undefined }), 7000)).toContain('saveCredentials');
});

it('signs nobody in behind the back of a user who has gone on to the recovery', async () => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  // Destroyed at once, before its requests are answered; a sign-in within the next 20 seconds
  // would come from a screen that is gone.
  TestBed.createComponent(LoginController).destroy();
  expect(await answer(http, untilSignIn())).not.toContain('saveCredentials');
});

it('lets the user in without a signal though the token has run out', async () => {
  const { http, router } = await startApp({ screen: 'authenticate.login', token: tokenFor(-60) });
  TestBed.inject(NetworkService).setOnline(false);
  const page = await show();
  // With no answers given, whatever the screen asks stays open, as it would without a signal.
  await answer(http, {}, 1000);
  // First the username, then the kept password.
  for (let step = 0; step < 2; step++) {
    page.querySelector<HTMLButtonElement>('button[type=submit]')!.click();
    await answer(http, {}, 100);
  }
  expect(router.current.name).toBe('member.home');
});

it('knows a username with the blank that the keyboard has put behind it', async () => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  TestBed.inject(NetworkService).setOnline(false);
  const page = await show();
  await answer(http, {}, 1000);
  const username = page.querySelector('input')!;
  username.value = 'sam ';
  username.dispatchEvent(new Event('input'));
  page.querySelector<HTMLButtonElement>('button[type=submit]')!.click();
  await answer(http, {}, 100);
  // Without a connection the phone itself has to recognise the name; the password field appears
  // only when it has.
  expect(page.querySelector('[type=password]')).not.toBeNull();
});

it('leaves the sign-in to a notice that is being opened, and takes over when that gets nowhere', async () => {
  const { http, storage } = await startApp({ screen: 'authenticate.login' });
  const page = await show();
  storage.set(incomingAlertConst, 'true');
  expect(await answer(http, untilSignIn(), 5000)).not.toContain('saveCredentials');
  expect(page.querySelector('[role=status]')?.textContent).toContain('Opening');
  // The test doesn't clear the mark of the opening notice, so within these 20 seconds the screen
  // has to stop waiting on its own.
  expect(await answer(http, untilSignIn())).toContain('saveCredentials');
});

it('has nothing to sign in with after a full log-out, however long that takes', async () => {
  const { http, router } = await startApp();
  let leave = () => {};
  // Holds the log-out at its change of screen until `leave` is called, so the login screen is
  // shown while the log-out is still under way.
  vi.spyOn(router, 'go').mockReturnValue(new Promise<void>((resolve) => (leave = resolve)) as never);
  TestBed.inject(LogoutService).logout();
  const page = await show();
  const answers = untilSignIn();
  // Twenty seconds pass with the log-out unfinished. What was asked in them is not checked; the
  // next round must show no sign-in.
  await answer(http, answers);
  leave();
  expect(await answer(http, answers)).toEqual(['maintenance.txt']);
  expect(page.querySelector('input')!.value).toBe('');
});

it('gives up after some tries while the server is in maintenance and its notice says nothing', async () => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  const page = await show();
  // The notice still says that the service is open, so the marker in the sign-in's reply is the
  // only hint of maintenance.
  const asked = await answer(http, untilSignIn({ saveCredentials: `<!-- ${maintenanceMarker} -->` }));
  // One first try and three more in 20 seconds, and then no further ones.
  expect(asked.filter((name) => name === 'saveCredentials')).toHaveLength(4);
  expect(page.textContent).toContain('in maintenance');
});

it('stays put once it has stopped a loop of sign-ins, also when the app comes back to the front', async () => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  // Only the first question is answered with a loop. After that the real method speaks, so the
  // screen itself must remember that it has stopped.
  vi.spyOn(TestBed.inject(SignInLoop), 'takeIsLooping').mockReturnValueOnce(true);
  await show();
  expect(await answer(http, untilSignIn(), 3000)).not.toContain('saveCredentials');
  TestBed.inject(AppEvents).emit('appResumed');
  expect(await answer(http, untilSignIn(), 3000)).not.toContain('saveCredentials');
});

it("does not blame the password for a Wi-Fi's page", async () => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  const page = await show();
  // The page has no maintenance marker and is no reply of the server, so the message must be about
  // the connection and not the password.
  await answer(http, untilSignIn({ saveCredentials: '<h1>Sign in to this Wi-Fi</h1>' }), 3000);
  expect(page.textContent).toContain('could not be reached');
});
