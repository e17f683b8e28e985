/*
 * Runs SummaryController against Site, a small server that keeps a list of accounts and can lose a
 * reply or refuse. openSummary() starts the app, fills the shared SignUp and returns the controls
 * that the tests use. Most tests tap the button, wait for a dialog or the welcome page, and then
 * compare the list of accounts, which would show a double sign-up.
 */
import type { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StateRegistry, Transition } from '@uirouter/angular';
import { startApp } from '@/common/Account/testing/signedInApp';
import { press, shownDialog } from '@/testing/dialogs';
import { SignUp } from '../signUp';
import { emptyAccount } from '../signUpAccount';
import { SummaryController } from './summary';

const nora = { username: 'nora.quinn', password: 'first123' };

/** Takes a username as often as it is sent, so only the sign-up itself can prevent a second account. */
class Site {
  /**
   * Grows with each sign-up that is taken, even when its reply is then lost.
   */
  readonly accounts: { username: string; password: string }[] = [];
  /** Of the next sign-up. The signal is back only after one more question. */
  losesReply = false;
  /**
   * Makes the server answer a sign-up with "false" and store nothing.
   */
  refuses = false;
  private hasSignal = true;

  constructor(http: HttpTestingController) {
    // Polling answers requests in whatever number and order the page sends them. match() also
    // takes them off the list of open requests, so none is answered twice. The timer has to end
    // with the test, or it would go on into the next one.
    const timer = setInterval(() => http.match(() => true).forEach((request) => this.answer(request)), 5);
    onTestFinished(() => clearInterval(timer));
  }

  private answer(call: TestRequest): void {
    const form = new URLSearchParams(String(call.request.body));
    // Worked out before the signal is looked at, because the server does its work even when the
    // reply gets lost, and because a sign-up may itself cut the signal.
    const reply = this.reply(call.request.url, form);
    if (this.hasSignal) return call.flush(reply);
    // With losesReply set, the sign-up fails and leaves the signal off. The username question
    // after it fails too but restores the signal, so the next tap gets its replies.
    this.hasSignal = call.request.url.endsWith('/validation.php');
    call.error(new ProgressEvent('error'));
  }

  private reply(url: string, form: URLSearchParams): string {
    if (url.endsWith('/validation.php'))
      return String(this.accounts.some(({ username }) => username === form.get('username')));
    // A token stands for a login that worked, an empty reply for one that didn't.
    if (url.endsWith('/authenticate.php'))
      return this.accounts.some(({ password }) => password === form.get('password')) ? '{"token":"t"}' : '';
    if (this.refuses) return 'false';
    // The sign-up is sent as a form with nested names, such as createLogin[users__username].
    const [username, password] = ['username', 'password'].map((name) =>
      String(form.get(`createLogin[users__${name}]`)),
    );
    this.accounts.push({ username, password });
    this.hasSignal = !this.losesReply;
    this.losesReply = false;
    return 'true';
  }
}

async function openSummary() {
  TestBed.configureTestingModule({
    providers: [SignUp, { provide: Transition, useValue: { params: () => ({}) } }],
  });
  const { http, router } = await startApp();
  // The parent has to be registered as well, since the router takes the dot in
  // "registration.welcome" for a child of "registration".
  for (const name of ['registration', 'registration.welcome'])
    TestBed.inject(StateRegistry).register({ name });
  const signUp = TestBed.inject(SignUp);
  signUp.setAccountData({ ...nora, company: 'Tidy', firstname: 'Nora', lastname: 'Quinn' });
  // Each call makes another summary on the same SignUp, as happens when a user leaves the page and
  // comes back.
  const open = async () => {
    const fixture = TestBed.createComponent(SummaryController);
    await fixture.whenStable();
    return () => (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  };
  const tap = await open();
  const greeted = () => vi.waitFor(() => expect(router.current.name).toBe('registration.welcome'));
  return { site: new Site(http), signUp, router, open, tap, greeted };
}

// The first tap stores the account but ends in the error dialog. The second finds the username
// taken, logs in with the same password and counts that as success.
it('opens one account though the reply to the first try was lost', async () => {
  const { site, tap, greeted } = await openSummary();
  site.losesReply = true;
  tap();
  await shownDialog('Failed to sign up, please call');
  await press('OK');
  tap();
  await greeted();
  expect(site.accounts).toEqual([nora]);
});

it('opens no second account after a sign-up in another tab', async () => {
  const { site, tap, greeted } = await openSummary();
  site.accounts.push(nora);
  tap();
  await greeted();
  expect(site.accounts).toEqual([nora]);
});

// The first tap sets the shared busy signal at once, so the second summary's tap returns without a
// request.
it('opens one account though its user goes back and taps again while the server is at work', async () => {
  const { site, open, tap, greeted } = await openSummary();
  const tapAgain = await open();
  tap();
  tapAgain();
  await greeted();
  expect(site.accounts).toEqual([nora]);
});

it('keeps nothing but the names for the greeting once the account is open', async () => {
  const { signUp, tap, greeted } = await openSummary();
  tap();
  await greeted();
  expect(signUp.account()).toEqual({ ...emptyAccount, firstname: 'Nora', lastname: 'Quinn' });
});

// The username is taken and the password doesn't fit it, so the account belongs to somebody else
// or was changed. The typed password must be gone by the time the login shows.
it('leads to the login when the username has got another password', async () => {
  const { site, signUp, router, tap } = await openSummary();
  site.accounts.push({ ...nora, password: 'other123' });
  tap();
  expect((await shownDialog('nora.quinn')).textContent).toContain('exists already');
  await press('Log In');
  await vi.waitFor(() => expect(router.current.name).toBe('authenticate.login'));
  expect(site.accounts).toHaveLength(1);
  expect(signUp.account().password).toBe('');
});

// The sign-up is refused and the username is still free afterwards, which is the plain failure.
it('never fails in silence', async () => {
  const { site, tap } = await openSummary();
  site.refuses = true;
  tap();
  await shownDialog('Failed to sign up, please call');
});
