/*
 * Walks through the recovery of a password and of a username as a user would, from the login
 * screen on. The codes come from the test server's outbox, where lastSent reads the newest
 * message, and are typed into the app like any other text. Wrong input is tried before the right
 * one at most steps, so the tests also show that a refusal leaves the step open.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { stored } from '../support/screens.ts';
import { message, tap } from '../support/session.ts';

/**
 * Waits for the notice on the screen before it reads the outbox, as the message might not be there
 * yet. The code is the six digits at the very end of the text; a message without them makes the
 * test fail here.
 */
async function lastSent({ site, page }: Phone) {
  await expect(page.getByText('Code sent to:')).toBeVisible();
  const { kind, to, text } = (await site.server.outbox()).at(-1)!;
  return { kind, to, code: /\d{6}$/.exec(text)![0] };
}

async function enter(phone: Phone, label: string, text: string) {
  await phone.page.getByRole('textbox', { name: label, exact: true }).fill(text);
  await tap(phone, 'Continue');
}

async function choosePassword(phone: Phone, password: string, confirmation: string) {
  await phone.page.getByLabel('New password:', { exact: true }).fill(password);
  await phone.page.getByLabel('Confirm password:', { exact: true }).fill(confirmation);
  await tap(phone, 'Reset Password');
}

test('a user who forgot the password gets a code, sets a new one and is in', async ({ phone }) => {
  const { page } = phone;
  await phone.start();
  await enter(phone, 'Username', 'master');
  await tap(phone, 'Forgot Password?');
  await enter(phone, 'Username or Email', 'nobody');
  await expect(message(phone)).toHaveText('Sorry, no match');
  await enter(phone, 'Username or Email', 'master');
  await expect(page.getByLabel('Text code to: (503) 555-0181')).toBeChecked();
  await tap(phone, 'Send');
  // The screen shows the number with brackets and blanks, but the message goes to the bare digits.
  expect(await lastSent(phone)).toMatchObject({ kind: 'text', to: '5035550181' });

  await tap(phone, "Didn't receive code?");
  await page.getByLabel('Email code to: maria@brightside.example').check();
  await tap(phone, 'Resend');
  const { kind, code } = await lastSent(phone);
  expect(kind).toBe('e-mail');
  // One digit short of the six in a code, so it can't match the real one by chance.
  await enter(phone, 'Enter Code:', '12345');
  await expect(message(phone)).toHaveText('Sorry, code not valid');
  await enter(phone, 'Enter Code:', code);

  // Both rules are broken here, five characters and no match, and the length is what gets
  // reported. The next pair has six characters each, which leaves only the mismatch.
  await choosePassword(phone, 'shine', 'other');
  await expect(message(phone)).toHaveText('Must be at least 6 characters');
  await choosePassword(phone, 'shine6', 'shine7');
  await expect(message(phone)).toHaveText('Passwords do not match');
  await choosePassword(phone, 'shine6', 'shine6');
  await expect(page).toHaveURL(/#\/member\/home$/);
  await expect(page.getByText('Your password has been changed')).toBeVisible();
});

test("a forgotten username is found by the mobile number, and never meets another user's password", async ({
  phone,
}) => {
  const { page } = phone;
  // Signing in first leaves a password for "master" on the phone, which the end of this test
  // depends on.
  await phone.signIn('master');
  await phone.site.server.add({ address: '/maintenance.txt', effect: 'fail' });
  await phone.start();
  await tap(phone, 'Forgot Username?');
  await page.getByText('Mobile #').click();
  // The example number shows once the rules for numbers have arrived.
  await expect(page.getByLabel('Mobile number')).toHaveAttribute('placeholder', /\d/);
  await enter(phone, 'Mobile number', '5035550182123456');
  await expect(message(phone)).toHaveText('Phone number length exceeded');
  await enter(phone, 'Mobile number', '(503) 555-0182');
  const { code } = await lastSent(phone);
  // Pasted with the blank before it.
  await page.getByLabel('Enter Code:').focus();
  // Inserts the whole text at once, as pasting does, instead of key by key.
  await page.keyboard.insertText(` ${code}`);
  await tap(phone, 'Continue');
  await expect(page.getByText('Username: admin')).toBeVisible();
  await expect(page.getByRole('button')).toHaveText(['Back To Login']);

  await tap(phone, 'Back To Login');
  await expect(page.getByLabel('Username')).toHaveValue('admin');
  // Both have the same password, so the one kept for "master" would let "admin" in.
  await tap(phone, 'Continue');
  // No password is typed, so only one kept on the phone could be sent.
  await tap(phone, 'Log In');
  await expect(message(phone)).toHaveText('Incorrect Password');
  expect(await stored(phone, 'username')).toBe('admin');
});

test('a step that fails says why and can be tried again', async ({ phone }) => {
  const { server } = phone.site;
  // This rule takes the first request, whatever it holds, and is then used up. The rule after it
  // meets only requests with "verify" in them, so the second try does send a code, and entering
  // that code is what fails.
  await server.add({ address: '/recovery.php', effect: 'fail', times: 1 });
  await server.add({
    address: '/recovery.php',
    bodyHas: 'verify',
    effect: 'fail',
    status: 429,
    message: 'Too many tries.',
  });
  await phone.start();
  await tap(phone, 'Forgot Username?');
  await enter(phone, 'Email', 'grace@brightside.example');
  await expect(message(phone)).toHaveText('The server could not be reached. Please try again.');
  // The address is still in its box, so the step is repeated without typing it again.
  await tap(phone, 'Continue');
  await enter(phone, 'Enter Code:', (await lastSent(phone)).code);
  await expect(message(phone)).toHaveText('Too many tries.');
});
