/*
 * Plays one visit to SetupController against a fake server: the link opens, the first try loses
 * its reply, the second is refused, and the visitor goes to the login. The replies must be given
 * in the order in which the component sends its requests.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Transition } from '@uirouter/angular';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { SignUp } from '../signUp';
import { emptyAccount } from '../signUpAccount';
import { SetupController } from './setup';

it('leads to the login when the link may be used up by a try whose reply was lost', async () => {
  TestBed.configureTestingModule({
    providers: [
      { provide: SignUp, useValue: { account: signal(emptyAccount), setAccountData: () => undefined } },
      { provide: Transition, useValue: { params: () => ({ hash: 'abc' }) } },
    ],
  });
  const { http } = await startApp();
  const fixture = TestBed.createComponent(SetupController);
  const host = fixture.nativeElement as HTMLElement;
  const answer = async () => sent(http, '/recovery.php');
  // The first reply names the user of the link, the second would hold the names for the greeting.
  // An empty object is enough there, since missing names become empty strings.
  (await answer()).flush('{"UserAccess__userAccessId":"61","UserAccess__username":"ana"}');
  (await answer()).flush('{}');
  await vi.waitFor(() => expect(host.querySelectorAll('[type=password]')).toHaveLength(2));

  for (const input of host.querySelectorAll<HTMLInputElement>('[type=password]')) {
    // Six characters is the shortest password that passes, and both fields get the same one, so
    // the form does send it.
    input.value = 'shine6';
    input.dispatchEvent(new Event('input'));
  }
  const submit = () => host.querySelector('form')!.dispatchEvent(new Event('submit'));
  submit();
  // An error without an HTTP status leaves open whether the server took the password.
  (await answer()).error(new ProgressEvent('error'));
  await vi.waitFor(() => expect(host.textContent).toContain('could not be set'));
  submit();
  // This time the server did answer, so only the memory of the lost reply can bring up the other
  // message.
  (await answer()).flush('{"message":"Open the link first"}', { status: 403, statusText: 'Forbidden' });
  await vi.waitFor(() => expect(host.textContent).toContain('may have been set already'));

  const login = host.querySelector('a')!;
  expect(login.textContent).toBe('Log In');
  // The click must run the component's handler without making the test's document follow the link.
  login.addEventListener('click', (event) => event.preventDefault());
  login.click();
  await fixture.whenStable();
  const left = [...host.querySelectorAll<HTMLInputElement>('[type=password]')].map(({ value }) => value);
  expect(left).toEqual(['', '']);
});
