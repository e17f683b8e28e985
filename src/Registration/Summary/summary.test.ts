import { TestBed } from '@angular/core/testing';
import { signal } from '@angular/core';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { press, shownDialog } from '@/testing/dialogs';
import { SignUp } from '../signUp';
import { emptyAccount } from '../signUpAccount';
import { SummaryController } from './summary';

async function signUp() {
  const account = signal({ ...emptyAccount, company: 'Tidy', username: 'nora.quinn' });
  TestBed.configureTestingModule({ providers: [{ provide: SignUp, useValue: { account } }] });
  const { http, router } = await startApp();
  const fixture = TestBed.createComponent(SummaryController);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  return { http, router };
}

it.each([
  ['a lost reply', { status: 0, statusText: '' }],
  ['a username that a first try has taken', undefined],
])('leads to the login after %s', async (_, failure) => {
  const { http, router } = await signUp();
  const request = await sent(http, '/register.php');
  if (failure) request.error(new ProgressEvent('error'), failure);
  else request.flush('false');
  (await sent(http, '/validation.php')).flush('true');
  expect((await shownDialog('nora.quinn')).textContent).toContain('exists already');
  await press('Log In');
  await vi.waitFor(() => expect(router.current.name).toBe('authenticate.login'));
});

it('never fails in silence', async () => {
  const { http } = await signUp();
  (await sent(http, '/register.php')).flush('false');
  (await sent(http, '/validation.php')).flush('false');
  await shownDialog('Failed to sign up, please call');
});
