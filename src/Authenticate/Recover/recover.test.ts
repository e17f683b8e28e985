/*
 * Drives the recovery form against mocked requests and checks what the user reads, or where they
 * land, when the reset and the login after it end in different ways. Each test lets `openReset`
 * pass the lookup and the code, then chooses a password and answers the requests in the order the
 * screen sends them: the reset at `/recovery.php`, then the login at `/authenticate.php`. After a
 * second try the outcome also depends on what the first one left in `PasswordReset`.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { RecoverController } from './recover';

/**
 * With `emailMatch` set and no phone, the channel is settled as email, so the code is sent without
 * the step that asks for one.
 */
const found = '[{"userAccessId":"61","employeeId":"3","email":"ana@x.example","phone":"","emailMatch":"1"}]';
const ana = '{"userid":"7","userAccessId":"61","username":"ana","token":"t"}';
const refusal = { status: 403, statusText: 'Forbidden' };
const lost = () => new ProgressEvent('error');

/** Up to the page that takes the new password. */
async function openReset() {
  const { http, router } = await startApp({ screen: 'authenticate.recover' });
  const fixture = TestBed.createComponent(RecoverController);
  const host = fixture.nativeElement as HTMLElement;
  // Waits before looking for the fields, because a step that has just begun may not be drawn yet,
  // and again before the submit, so that the typed text has settled.
  const fill = async (texts: Record<string, string>) => {
    await fixture.whenStable();
    for (const [field, text] of Object.entries(texts)) {
      const input = host.querySelector<HTMLInputElement>(field)!;
      input.value = text;
      input.dispatchEvent(new Event('input'));
    }
    await fixture.whenStable();
    host.querySelector('form')!.dispatchEvent(new Event('submit'));
  };
  await fill({ '[name=lookup]': 'ana@x.example' });
  (await sent(http, '/authenticate.php')).flush(found);
  (await sent(http, '/recovery.php')).flush('true');
  await vi.waitFor(() => expect(host.querySelector('[name=code]')).not.toBeNull());
  await fill({ '[name=code]': '123456' });
  (await sent(http, '/recovery.php')).flush('[{"username":"ana"}]');
  await vi.waitFor(() => expect(host.querySelector('[type=password]')).not.toBeNull());
  const choose = (password: string) =>
    fill({ 'sv-password-field input': password, 'sv-password-field + sv-password-field input': password });
  return { http, router, choose, error: () => host.querySelector('[role=alert]')!.textContent.trim() };
}

it('signs in with a new password that the server has taken, though its reply was lost', async () => {
  const { http, router, choose } = await openReset();
  await choose('shine6');
  (await sent(http, '/recovery.php')).error(lost());
  (await sent(http, '/authenticate.php')).flush(ana);
  (await sent(http, '/authenticate.php')).flush('true');
  await vi.waitFor(() => expect(router.current.name).toBe('member.home'));
});

// After the lost replies `shine6` may be set. A refused login with `shine7` leaves that open; one
// with `shine6` itself rules it out, so the refusal of the reset is shown instead.
it.each([
  ['shine7', 'may have been changed already'],
  // The login has refused the only one that could be set.
  ['shine6', 'Enter the code first'],
])('after a lost reply and a used-up code it says to %s that it %s', async (second, text) => {
  const { http, choose, error } = await openReset();
  await choose('shine6');
  (await sent(http, '/recovery.php')).error(lost());
  (await sent(http, '/authenticate.php')).error(lost());
  await vi.waitFor(() => expect(error()).toContain('could not be reached'));
  await choose(second);
  (await sent(http, '/recovery.php')).flush('{"message":"Enter the code first"}', refusal);
  (await sent(http, '/authenticate.php')).flush('');
  await vi.waitFor(() => expect(error()).toContain(text));
});

const wifi = '<h1>Welcome to our Wi-Fi</h1>';

// Row by row: the reset is declined and the login refused; the reset is taken and the login
// unanswered; the reset is taken and the login's answer cut off; a foreign page replaces both
// answers.
it.each([
  ['false', 'false', 'could not be changed'],
  ['true', lost(), 'may have been changed'],
  ['true', '{"userid":"7","userAcc', 'has been changed, but the login failed'],
  [wifi, wifi, 'could not be reached'],
])('after the answers %j and %j to a new password it says that it %s', async (reset, login, text) => {
  const { http, choose, error } = await openReset();
  await choose('shine6');
  (await sent(http, '/recovery.php')).flush(reset);
  const signIn = await sent(http, '/authenticate.php');
  if (typeof login === 'string') signIn.flush(login);
  else signIn.error(login);
  await vi.waitFor(() => expect(error()).toContain(text));
});

// The first try leaves `shine6` in `maybeSet`, so the 403 on the second doesn't end it and the
// login is still tried.
it('gets in by a second try when only the login had no answer, though the code is used up', async () => {
  const { http, router, choose } = await openReset();
  await choose('shine6');
  (await sent(http, '/recovery.php')).flush('true');
  (await sent(http, '/authenticate.php')).error(lost());
  await choose('shine6');
  (await sent(http, '/recovery.php')).flush('{"message":"Enter the code first"}', refusal);
  (await sent(http, '/authenticate.php')).flush(ana);
  (await sent(http, '/authenticate.php')).flush('true');
  await vi.waitFor(() => expect(router.current.name).toBe('member.home'));
});
