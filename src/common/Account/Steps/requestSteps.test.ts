/*
 * Runs requests through the app's HTTP steps against a test backend, and checks which token they
 * carry and when a session ends. The first group covers the exchange of a token that is about to
 * run out, the second the check of replies. A test sends with ask, picks up what reached the
 * backend with sent, answers it, and then looks at the headers, the screen and the storage. The
 * order matters: a request that waits for an exchange reaches the backend only after the exchange
 * has been answered.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { TextRequests } from '@/common/Requests/textRequests';
import { NetworkService } from '@/common/Utils/networkService';
import { api, maintenanceMarker, secondaryApi } from '@/wiring/settings';
import { userConst } from '@/wiring/storageKeys';
import { LogoutService } from '../logoutService';
import { sent, startApp, storedUsername, tokenFor } from '../testing/signedInApp';
import { TokenService } from '../tokenService';

const ask = (url = `${api}/Tickets`) => TestBed.inject(TextRequests).send({ method: 'GET', url });
const settled = () => TestBed.inject(LogoutService).finished();

/** Until the user is there, and the log-out that may have led there has cleared the storage. */
async function settledOn(screen: string): Promise<void> {
  await settled();
  await vi.waitFor(() => expect(TestBed.inject(CurrentScreen).name()).toBe(screen), { timeout: 10_000 });
  // Asked once more, since a log-out may have begun only after the first wait.
  await settled();
}

beforeEach(() => {
  // The clock of `performance` is faked too, because TokenRefresh measures with it how long a
  // failed exchange stands. Timers stay real.
  vi.useFakeTimers({ toFake: ['Date', 'performance'] }); // so that no second passes between a token and its use
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => void vi.useRealTimers());

describe('the token of a request', () => {
  // The limit is exclusive: 3600 s left keep the token, 3599 s exchange it. The last two rows have
  // 3599 s as well, but no signal or the login screen prevents the exchange. A missing signal does
  // so only in the phone app, which startApp therefore has to play here.
  it.each([
    { seconds: 3600, screen: 'member.home', online: true, exchanges: false },
    { seconds: 3599, screen: 'member.home', online: true, exchanges: true },
    { seconds: 3599, screen: 'member.home', online: false, exchanges: false },
    { seconds: 3599, screen: 'authenticate.login', online: true, exchanges: false },
  ])('with $seconds s left on $screen (online: $online)', async ({ seconds, screen, online, exchanges }) => {
    const token = tokenFor(seconds);
    const { http } = await startApp({ screen, token });
    TestBed.inject(NetworkService).setOnline(online);
    void ask();
    // tokenStep holds the request back until it has a token, so the exchange is answered first.
    if (exchanges) (await sent(http, '/refreshJWT')).flush('{"data":"fresh"}');
    const request = await sent(http, '/Tickets');
    expect(request.request.headers.get('Authorization')).toBe(`Bearer ${exchanges ? 'fresh' : token}`);
  });

  it('one exchange serves all that wait, and changes nothing but the token', async () => {
    const { http, storage } = await startApp({ token: tokenFor(60) });
    void ask(`${api}/A`);
    void ask(`${api}/B`);
    const exchange = await sent(http, '/refreshJWT');
    // The language changes while the exchange is under way. Writing back the whole user as it was
    // at the start would undo this, so only the token may be updated.
    storage.set(userConst, { ...storage.get(userConst)!, language: 'es-MX' });
    exchange.flush('{"data":"fresh"}');
    // Both requests wait for the same promise, so the one reply above lets both of them go.
    for (const path of ['/A', '/B']) {
      expect((await sent(http, path)).request.headers.get('Authorization')).toBe('Bearer fresh');
    }
    expect(storage.get(userConst)).toMatchObject({ token: 'fresh', language: 'es-MX' });
  });

  // After a success the exchange stands until 0, which is already past. So the second round asks
  // the server again, although the token is the same as in the first.
  it('one that an exchange has given back as it was is exchanged again', async () => {
    const token = tokenFor(60);
    const { http } = await startApp({ token });
    for (const fresh of [token, 'fresh']) {
      void ask();
      (await sent(http, '/refreshJWT')).flush(JSON.stringify({ data: fresh }));
      expect((await sent(http, '/Tickets')).request.headers.get('Authorization')).toBe(`Bearer ${fresh}`);
    }
  });

  // The exchange notes at its start who owns the token. After the log-out that owner is no longer
  // signed in, so the fresh token isn't stored and the user stays out.
  it('a log-out during the exchange stays one', async () => {
    const { http, storage } = await startApp({ token: tokenFor(60) });
    void ask();
    const exchange = await sent(http, '/refreshJWT');
    TestBed.inject(LogoutService).logout();
    await settled();
    exchange.flush('{"data":"fresh"}');
    // The waiting request still goes out, since tokenStep never stops one.
    await sent(http, '/Tickets');
    expect(storage.get(userConst)).toBeNull();
  });

  // With 60 s left, only a refusal or a fresh token that is itself expired ends the session. The
  // other four rows end it because the old token ran out 60 s ago and none of the answers counts
  // as an outage. The 500 lies below the limit for one, and its leading `<` doesn't matter, since
  // a sign-in page is looked for only below status 400.
  it.each([
    { answer: 'a refusal', left: 60, status: 401, body: '' },
    { answer: 'a token that has run out too', left: 60, status: 200, body: `{"data":"${tokenFor(-1)}"}` },
    ...[
      { answer: 'a 400', status: 400, body: '{"message":"jwt expired"}' },
      { answer: 'a 500', status: 500, body: '<pre>TokenExpiredError</pre>' },
      { answer: 'an empty reply', status: 200, body: '' },
      { answer: 'no token', status: 200, body: '{"data":null}' },
    ].map((each) => ({ ...each, answer: `${each.answer} for one that has run out`, left: -60 })),
  ])('$answer ends the session, and keeps the credential', async ({ left, status, body }) => {
    const { http } = await startApp({ token: tokenFor(left) });
    void ask();
    (await sent(http, '/refreshJWT')).flush(body, { status, statusText: 'Answered' });
    await sent(http, '/Tickets');
    await settledOn('authenticate.login');
    // These log-outs are 'partial' and leave the user name. The full ones, after a maintenance
    // page or an unreadable token, remove it.
    expect(storedUsername()).toBe('sam');
  });

  const answers =
    (status: number, body = '') =>
    (exchange: TestRequest) =>
      exchange.flush(body, { status, statusText: 'Answered' });
  // Answers that say nothing about the token: 503 and 522 lie above 501, a lost reply has status
  // 0, and the sign-in page is a 200 whose body begins with `<`. They therefore spare even a token
  // that has run out.
  const outages: [string, (exchange: TestRequest) => void][] = [
    ['a 503', answers(503)],
    ["a proxy's own 522", answers(522)],
    ['a lost reply', (exchange) => exchange.error(new ProgressEvent('error'))],
    ["a Wi-Fi's sign-in page", answers(200, '<html>Welcome</html>')],
  ];
  // The plain 500 is tried only with 120 s left, because for an expired token it ends the session,
  // as tested above. The four outages run with 120 s left and again 60 s past the end, which makes
  // nine cases.
  it.each<[string, number, (exchange: TestRequest) => void]>([
    ['a 500', 120, answers(500)],
    ...outages.flatMap(([answer, fail]) =>
      [120, -60].map((left): [string, number, typeof fail] => [`${answer} with ${left} s left`, left, fail]),
    ),
  ])('%s in answer to the exchange ends nothing, and the next try waits a minute', async (_, left, fail) => {
    const token = tokenFor(left);
    const { http } = await startApp({ token });
    const goesOnWithOldToken = async () =>
      expect((await sent(http, '/Tickets')).request.headers.get('Authorization')).toBe(`Bearer ${token}`);
    void ask();
    fail(await sent(http, '/refreshJWT'));
    await goesOnWithOldToken();
    await settledOn('member.home');

    // A failed exchange stands for 60 s. After 59 s the old token goes out without a new try; 2 s
    // later, at 61 s, the next request starts another exchange.
    vi.advanceTimersByTime(59_000);
    void ask();
    await goesOnWithOldToken();
    vi.advanceTimersByTime(2_000);
    void ask();
    (await sent(http, '/refreshJWT')).flush('{"data":"fresh"}');
    expect((await sent(http, '/Tickets')).request.headers.get('Authorization')).toBe('Bearer fresh');
  });

  it('one that has run out ends nothing without a signal; the first request with one settles it', async () => {
    const { http } = await startApp({ token: tokenFor(-60) });
    const network = TestBed.inject(NetworkService);
    network.setOnline(false);
    void ask();
    // Without a signal no exchange is tried, and the expired token goes out as it is.
    await sent(http, '/Tickets');
    await settledOn('member.home');

    network.setOnline(true);
    void ask();
    // A 403 in answer to the exchange is a plain refusal, so now the session ends.
    (await sent(http, '/refreshJWT')).flush('', { status: 403, statusText: 'Forbidden' });
    await sent(http, '/Tickets');
    await settledOn('authenticate.login');
    expect(storedUsername()).toBe('sam');
  });

  // 'broken' can't be decoded, so forRequest logs out before it notes anything about expiry, and
  // isExpired is null. tokenFor(0) can be read, and zero seconds left already count as expired;
  // but the recover screen allows no exchange, so nothing ends the session there.
  it.each([
    { screen: 'member.home', token: 'broken', isExpired: null, ends: 'authenticate.login', username: null },
    {
      screen: 'authenticate.recover',
      token: tokenFor(0),
      isExpired: true,
      ends: 'authenticate.recover',
      username: 'sam',
    },
  ])('a useless token on $screen', async ({ screen, token, isExpired, ends, username }) => {
    const { http } = await startApp({ screen, token });
    void ask();
    await sent(http, '/Tickets');
    await settledOn(ends);
    expect(TestBed.inject(TokenService).isExpired()).toBe(isExpired);
    expect(storedUsername()).toBe(username);
  });

  // tokenStep compares the origin of the address with that of the site, and adds the header only
  // where they match.
  it('stays with the service', async () => {
    const { http } = await startApp();
    void ask('https://elsewhere.example/api/Tickets');
    expect((await sent(http, '/Tickets')).request.headers.has('Authorization')).toBe(false);
  });
});

describe('the check of a reply', () => {
  const page = `<h1>Back soon</h1><!-- ${maintenanceMarker} -->`;

  it('takes the maintenance page for a failure that ends the session', async () => {
    const { http } = await startApp();
    const reply = ask();
    (await sent(http, '/Tickets')).flush(page);
    // The backend answered with a success, yet the caller gets a rejection that carries the page.
    await expect(reply).rejects.toMatchObject({ body: page });
    await settledOn('authenticate.login');
    expect(storedUsername()).toBeNull();
  });

  it('lets data pass that quotes the mark', async () => {
    const { http, router } = await startApp();
    const reply = ask();
    // As JSON the body begins with `{`, which is enough to tell it from the maintenance page,
    // whatever it quotes further on.
    const answer = JSON.stringify({ data: page });
    (await sent(http, '/Tickets')).flush(answer);
    expect(await reply).toBe(answer);
    expect(router.current.name).toBe('member.home');
  });

  it('leaves a new session alone when a request of the one before is refused late', async () => {
    const { http, storage } = await startApp();
    const reply = ask();
    const request = await sent(http, '/Tickets');
    // Plays a new sign-in while the request is under way. The token noted when the request started
    // no longer matches, so the 403 below ends nothing.
    storage.set(userConst, { ...storage.get(userConst)!, token: tokenFor(9000) });
    request.flush('', { status: 403, statusText: 'Forbidden' });
    await expect(reply).rejects.toMatchObject({ status: 403 });
    await settledOn('member.home');
  });

  it('learns nothing about the session from a request without its token, such as a used-up quota', async () => {
    const { http } = await startApp();
    const url = `${secondaryApi}/Translate`;
    // The flag works in both steps: tokenStep adds no token, and replyCheckStep returns before it
    // looks at the status.
    const reply = TestBed.inject(TextRequests).send({ method: 'POST', url, flags: [WITHOUT_TOKEN] });
    (await sent(http, '/Translate')).flush('', { status: 403, statusText: 'Forbidden' });
    await expect(reply).rejects.toMatchObject({ status: 403 });
    await settledOn('member.home');
  });

  it.each(['member.home', 'authenticate.recover'])('a refusal of the user on %s', async (screen) => {
    const { http } = await startApp({ screen });
    const reply = ask();
    (await sent(http, '/Tickets')).flush('', { status: 403, statusText: 'Forbidden' });
    await expect(reply).rejects.toMatchObject({ status: 403 });
    // The caller gets the 403 on both screens, but a user who is recovering an account isn't led
    // away to the login.
    await settledOn(screen === 'member.home' ? 'authenticate.login' : screen);
    expect(storedUsername()).toBe('sam');
  });
});
