/*
 * Walks through the sign-up in a browser: a contact part, a part with the sign-in data, and a
 * summary from which the registration is sent. The helpers fill the parts in that order and stop
 * at the summary, so a test decides itself when to send. The longest test goes on through the
 * e-mailed link to a first sign-in, and the others cover refused input, the ways back and a check
 * that is overtaken by typing. The last one reads the built bundles and needs no browser.
 */
import { readdirSync, readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { expect, test, type Site } from '../support/app.ts';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * Labels are matched as a whole, since `Company` would otherwise fit `Company Phone` too.
 */
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true });

async function fill(page: Page, fields: Record<string, string>) {
  for (const [label, text] of Object.entries(fields)) await field(page, label).fill(text);
}

/**
 * The text is checked before the dialog is closed, and the dialog must be gone before this
 * returns. Otherwise the next call could read the old message. A plain string needs to be only a
 * part of the text.
 */
async function dismiss(page: Page, text: string | RegExp) {
  await expect(page.getByRole('dialog')).toContainText(text);
  await press(page, 'OK');
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

async function fillContact(page: Page) {
  await fill(page, { Company: 'Bright & Tidy', 'First Name': 'nora', 'Last Name': 'quinn' });
  // The lower-case names and the space after the e-mail address are deliberate: the first test
  // expects `Nora Quinn` on the screen and an address without the space at the server.
  await fill(page, { Email: 'nora@tidy.example ', Address: '42 map' });
  await page.getByRole('option', { name: '42 Maple Avenue' }).click();
  // The postal code is never typed. It comes with the chosen suggestion, so waiting for it shows
  // that the address has been filled in.
  await expect(field(page, 'Postal Code')).toHaveValue('97205');
}

async function fillSignIn(page: Page, Username: string) {
  // The country goes first, because changing it later leaves the timezone to be chosen again, as
  // the test of the form shows.
  await field(page, 'Country').selectOption('United States');
  await field(page, 'Timezone').selectOption('America/Los_Angeles');
  await fill(page, {
    'Company Phone': '(503) 555-0142',
    Username,
    Password: 'first123',
    Confirm: 'first123',
  });
}

/**
 * Expects the first part on the screen and ends at the summary, with nothing registered yet.
 */
async function fillBothParts(page: Page, username = 'nora.quinn') {
  await fillContact(page);
  await press(page, 'Continue');
  await fillSignIn(page, username);
  await press(page, 'Continue');
}

async function registrations(site: Site) {
  return (await site.server.arrivals()).filter(({ url }) => url.includes('register.php'));
}

test('a company signs up, sets its password by the e-mailed link and signs in', async ({
  phone,
  page,
  site,
  request,
}) => {
  await page.goto(`${site.url}/SignUp/#/registration?affiliateId=7`);
  await fillBothParts(page);
  await page.getByRole('link', { name: 'User Agreement' }).click();
  await expect(page.frameLocator('iframe').getByRole('heading')).toContainText('User Agreement');
  await press(page, 'Back');
  // The double click tries to send the form twice. The expected list below has one entry, and
  // `toMatchObject` also compares the length, so a second registration would fail the test.
  await page.getByRole('button', { name: 'Sign Up Now' }).dblclick();
  await expect(page.getByRole('heading', { name: 'Welcome Nora Quinn!' })).toBeVisible();
  await expect(page.getByText('Log In on desktop or')).toBeVisible();
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('first123');
  expect(await registrations(site)).toMatchObject([
    {
      body: {
        'companyInfo[users__address]': '42 Maple Avenue',
        'companyInfo[users__email]': 'nora@tidy.example',
        'companyInfo[users__title]': '',
        timezoneName: 'America/Los_Angeles',
        affiliateId: '7',
        referralId: '',
        mobileNumber: '5035550142',
      },
    },
  ]);

  const [mail] = await site.server.outbox();
  // Takes the first run of characters without a space that begins with `http`.
  const link = /http\S+/.exec(mail.text)![0];
  // Listening starts before the link is opened, or the answer could be missed. The id it carries
  // is needed for the attempt from another session below.
  const verified = page.waitForResponse(/recovery\.php/);
  await page.goto(link);
  const accessId = ((await (await verified).json()) as Record<string, string>)['UserAccess__userAccessId'];
  await expect(field(page, 'Username')).toHaveValue('nora.quinn');

  // Knowing whose link it is doesn't help another session.
  const form = { setup: true, accessId, password: 'stolen12' };
  // The `request` fixture has its own cookies, so it knows the right id but does not have the
  // session that opened the link.
  expect((await request.post(`${site.url}/member/recovery.php`, { form })).status()).toBe(403);

  await fill(page, { Password: 'second12', 'Re-enter': 'second21' });
  await press(page, 'Reset Password');
  await expect(page.getByRole('alert')).toHaveText('The passwords do not match');
  // Two different passwords empty the field, so both have to be typed again.
  await expect(field(page, 'Password')).toHaveValue('');
  await site.server.add({ address: '/recovery.php', effect: 'fail', times: 1 });
  await fill(page, { Password: 'second12', 'Re-enter': 'second12' });
  await press(page, 'Reset Password');
  await expect(page.getByRole('alert')).toContainText('The password could not be set');
  // After a failure of the server the same button is pressed without typing, so the form must have
  // kept both passwords.
  await press(page, 'Reset Password');
  await expect(page.getByRole('heading', { name: 'Your password has been reset' })).toBeVisible();
  await expect(page.getByText(/Log In on desktop|Questions/)).toHaveCount(0);

  // The link is used up by now, but while the server fails the page may not call it expired. Only
  // the reload gets the real answer.
  await site.server.add({ address: '/recovery.php', effect: 'fail', times: 1 });
  await page.goto(link);
  await expect(page.getByRole('alert')).toContainText('The server could not be reached');
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Reset Password has expired' })).toBeVisible();
  await page.getByRole('link', { name: 'Forgot Password' }).click();
  await expect(page.getByRole('heading', { name: 'Forgot Password?' })).toBeVisible();

  await page.goto('about:blank');
  await phone.start();
  await phone.typeSignIn('nora.quinn', 'second12');
  await page.waitForURL(/#\/member\/home/);
  await expect(page.getByText('Bright & Tidy').first()).toBeAttached();
});

test('the form says what is wrong, and keeps what was typed on the way back', async ({
  phone: { page, site },
}) => {
  await page.goto(`${site.url}/SignUp/`);
  await press(page, 'Continue');
  await dismiss(page, 'Please complete required fields');
  await expect(page.locator('[aria-invalid=true]')).toHaveCount(8);
  await field(page, 'Company').focus();
  // Focusing a field takes its mark away, so 8 marked fields become 7.
  await expect(page.locator('[aria-invalid=true]')).toHaveCount(7);

  await fillContact(page);
  await fill(page, { Email: 'invalid@tidy.example' });
  await press(page, 'Continue');
  await dismiss(page, /invalid@tidy.example\s*is an invalid email/);
  await fill(page, { Email: 'nora@tidy.example' });
  await press(page, 'Continue');

  await fillSignIn(page, 'master');
  // The taken username is already filled in, but the phone number is reported first. The name
  // comes up only once the number is accepted.
  await fill(page, { 'Company Phone': '503 555 0149' });
  await press(page, 'Continue');
  await dismiss(page, 'Invalid Phone Number');
  await fill(page, { 'Company Phone': '503 555 0148' });
  await press(page, 'Continue');
  await dismiss(page, 'Username already taken');

  await fill(page, { Username: 'nora.quinn' });
  // Changing the country makes the timezone chosen earlier invalid, so Continue asks for it again.
  await field(page, 'Country').selectOption('Canada');
  await press(page, 'Continue');
  await dismiss(page, 'required');
  await field(page, 'Timezone').selectOption('America/Toronto');
  await press(page, 'Continue');

  // With no `times`, the fault stays for the rest of the test.
  await site.server.add({ address: 'register.php', effect: 'fail' });
  await press(page, 'Sign Up Now');
  await dismiss(page, 'Failed to sign up, please call');
  // The number ending in 0148 is accepted by the form but goes out as an empty `mobileNumber`,
  // while the first test's 0142 is sent as ten digits. The address had no affiliate, which gives
  // `0`.
  expect(await registrations(site)).toMatchObject([{ body: { mobileNumber: '', affiliateId: '0' } }]);

  // From the summary this leads to the first part, so Continue is needed to see that the second
  // one was kept as well.
  await press(page, 'Go Back');
  await expect(field(page, 'City')).toHaveValue('Portland');
  await press(page, 'Continue');
  await expect(field(page, 'Confirm')).toHaveValue('first123');
  await expect(field(page, 'Timezone').locator(':checked')).toHaveText('America/Toronto');
  await press(page, 'Go Back');
  await page.waitForURL(/Mobile\/#\/login/);
});

test('an address changed while it is checked does not get through', async ({ phone: { page, site } }) => {
  await page.goto(`${site.url}/SignUp/`);
  await fillContact(page);
  // The promise settles when the check of the address is requested, and hands over a function that
  // lets the request go on. Only the first request can be released this way; a second one would
  // stay held.
  const held = new Promise<() => Promise<void>>((resolve) => {
    void page.route(/fullverify/, (route) => resolve(() => route.continue()));
  });
  await press(page, 'Continue');
  const release = await held;
  // The order is the point: the address changes while its check is held, so the answer released
  // next belongs to the old one.
  await fill(page, { Email: 'nonsense' });
  await release();
  // The button is no longer busy once the check has ended. Without this wait, `Step 1 of 2` would
  // hold simply because nothing had happened yet.
  await expect(page.getByRole('button', { name: 'Continue' })).toHaveAttribute('aria-busy', 'false');
  await expect(page.getByText('Step 1 of 2')).toBeVisible();
});

test('a company that has an account is sent to sign in', async ({ phone: { page, site } }) => {
  await page.goto(`${site.url}/SignUp/`);
  await fillBothParts(page);
  await press(page, 'Sign Up Now');
  await page.waitForURL(/welcome\/mobile_success/);

  // The way back leads to an empty form, and not to the password.
  await page.goBack();
  await expect(field(page, 'Company')).toHaveValue('');
  await fillBothParts(page);
  await expect(page.getByRole('heading', { name: 'Good news!' })).toBeVisible();

  // A summary that is loaded anew has nothing to send.
  await page.goto('about:blank');
  // Going to an address that differs only after the `#` does not load the page again, hence the
  // blank page in between. The form then starts at the first part, although the address names the
  // summary.
  await page.goto(`${site.url}/SignUp/#/registration/summary`);
  await fillBothParts(page, 'nora.again');
  await expect(page.getByRole('heading', { name: 'Good news!' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Go Back' })).toHaveCount(0);
});

test('the phone app carries none of the sign-up', () => {
  // Looks only at the `.js` files directly in the folder, and throws if the folder has not been
  // built.
  const carries = (folder: string) =>
    readdirSync(folder).some(
      (file) =>
        file.endsWith('.js') && readFileSync(`${folder}/${file}`, 'utf8').includes('registration.summary'),
    );
  // The second value guards the first: if the text that is searched for were renamed, it would be
  // missing from both bundles and the check of the app would prove nothing.
  expect([carries('dist/app'), carries('dist/signUp')]).toEqual([false, true]);
});
