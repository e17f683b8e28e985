/*
 * Checks that a chosen language ends up in two places: in the user record that the phone stores,
 * and in the requests that the server has received. Each test starts signed in on the language
 * screen with English chosen. The tests then save with a signal, without one, and against a server
 * that fails once.
 */
import { expect, test, type Phone } from '../support/app.ts';

const chooser = ({ page }: Phone) => page.getByRole('button', { name: 'Preferred Language' });
const onPhone = ({ page }: Phone) =>
  page.evaluate(() => (JSON.parse(localStorage.getItem('user')!) as { language: string }).language);

/**
 * Gives the language codes in the order in which they arrived, so a test can tell a repeated save
 * from a single one.
 */
async function saves({ site }: Phone) {
  const arrivals = await site.server.arrivals();
  return arrivals
    .filter(({ url }) => url.endsWith('/updateLanguage'))
    .map(({ body }) => (body as { value: string }).value);
}

async function choose(phone: Phone, language: string) {
  await chooser(phone).click();
  await phone.page.getByRole('option', { name: language }).click();
}

const save = ({ page }: Phone) => page.getByRole('button', { name: 'Save', exact: true }).click();

async function saveAndSeeMark(phone: Phone, words: string | RegExp = '') {
  await save(phone);
  await expect(phone.page.locator('.saveModal')).toHaveText(words);
  // Waits until the mark has gone, so that the next save can't be taken for done because of the
  // mark of this one.
  await expect(phone.page.locator('.saveModal')).toHaveCount(0);
}

test.beforeEach(async ({ phone }) => {
  await phone.signIn();
  await phone.openFromMenu('Language');
  await expect(chooser(phone)).toHaveText('English');
});

test('a language is saved, and only a real change counts', async ({ phone }) => {
  await choose(phone, 'French');
  await choose(phone, 'English');
  // Back at English nothing has changed, so this save must send nothing: the list below holds
  // es-MX alone.
  await save(phone);
  await choose(phone, 'Spanish');
  await saveAndSeeMark(phone);
  expect([await saves(phone), await onPhone(phone)]).toEqual([['es-MX'], 'es-MX']);

  await phone.openFromMenu('Home');
  await expect(chooser(phone)).toHaveCount(0);
  await phone.openFromMenu('Language');
  await expect(chooser(phone)).toHaveText('Spanish');
});

test('offline it reaches the server later, also when the very same was sent before', async ({ phone }) => {
  for (const language of ['French', 'English']) {
    await choose(phone, language);
    await saveAndSeeMark(phone);
  }
  await phone.loseSignal();
  await choose(phone, 'French');
  await saveAndSeeMark(phone, /Saved on this phone/);
  // The phone already has the new choice, while the server knows only the two saves made with a
  // signal.
  expect([await saves(phone), await onPhone(phone)]).toEqual([['fr-CA', 'en'], 'fr-CA']);

  await phone.findSignal();
  // French comes twice. The second must not be dropped as a repetition of the first, or the server
  // would stay at English.
  await expect.poll(() => saves(phone)).toEqual(['fr-CA', 'en', 'fr-CA']);
});

test('a save that fails says so, stays unsaved and can be tried again', async ({ phone, page }) => {
  // Fails once only, so the second save at the end gets through.
  await phone.site.server.add({ address: '/updateLanguage', times: 1, effect: 'fail' });
  await choose(phone, 'French');
  await save(phone);
  await expect(page.getByText('The language could not be saved')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeFocused();
  expect(await onPhone(phone)).toBe('en');

  await page.getByRole('button', { name: 'Main menu' }).click();
  await expect(page.getByText('Changes NOT Saved')).toBeVisible();
  await page.getByRole('button', { name: 'Go Back' }).click();
  await saveAndSeeMark(phone);
  expect(await onPhone(phone)).toBe('fr-CA');
});
