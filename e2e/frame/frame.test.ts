/*
 * Signs in through the `phone` fixture and checks what surrounds the screens: the main menu, the
 * bottom bar, the title and the way back. The small functions at the top turn a `Phone` into a
 * locator, which looks the element up anew at each use, so they hold across screen changes. Some
 * tests then cut the signal, stop the clock or rewrite the stored user before they navigate, and
 * read the outcome from the page, its address or `localStorage`.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { store } from '../support/screens.ts';

const menuButton = ({ page }: Phone) => page.getByRole('button', { name: 'Main menu' });
const menu = ({ page }: Phone) => page.getByRole('navigation', { name: 'Main menu' });
/**
 * Names match by substring unless `exact` is set, so a short name could otherwise hit a longer
 * entry too.
 */
const entry = (phone: Phone, name: string) => menu(phone).getByRole('button', { name, exact: true });
const shortcuts = ({ page }: Phone) =>
  page.getByRole('navigation', { name: 'Shortcuts' }).getByRole('button');
const title = ({ page }: Phone) => page.getByRole('heading', { level: 1 });

const trades = 'Janitorial, Maid, Construction, Tile, Move In/Out, Carpet, Disinfecting, Window, Follow-up';
const general = 'Language, Log Out, Contact Us';
const everything = `Home, Bids, ${trades}, Tickets, Checklists, Inspections, Schedules, Prospects, Customers, Employees, Supervisor, ${general}`;

// The patterns for the bar also check the number before "Alerts": `master` must show 3, `other`
// must show none, and `admin` passes with or without one.
for (const [username, entries, bar] of [
  ['master', everything, [/Supervisor/, /^\s*3\s*Alerts/]],
  ['admin', everything, [/Supervisor/, /Alerts/]],
  ['other', everything, [/Supervisor/, /^\s*Alerts/]],
  [
    'custom',
    `Home, Bids, Janitorial, Carpet, Window, Follow-up, Tickets, Schedules, Prospects, Customers, ${general}`,
    [/Supervisor/],
  ],
  [
    'limited',
    `Home, Tickets, Checklists, Inspections, Schedules, Customers, Employees, ${general}`,
    [/Supervisor/, /^\s*2\s*Alerts/],
  ],
  ['staff', 'Language, Schedules, Log Out', [/Schedule/, /Timesheet/, /Supervisor/]],
] as const) {
  test(`menu and bottom bar offer "${username}" what they may reach, and no more`, async ({ phone }) => {
    await phone.signIn(username);
    await expect(shortcuts(phone)).toHaveText(bar);
    await menuButton(phone).click();
    // The lists that contain "Bids" also contain trades, which are there to compare once Bids has
    // been tapped. `limited` and `staff` have neither and skip the tap.
    if (entries.includes('Bids')) await entry(phone, 'Bids').click();
    // Given an array, `toHaveText` compares number and order as well, so an entry too many fails
    // just like a missing one.
    await expect(menu(phone).getByRole('button')).toHaveText(entries.split(', '));
  });
}

test('the menu leads to a trade, marks it, and closes in every way', async ({ phone, page }) => {
  await phone.signIn();
  await expect(title(phone)).toHaveText('Brightside Cleaning');
  await expect(page.locator('#mainMenuMobile img')).toBeVisible();
  await menuButton(phone).click();
  await entry(phone, 'Bids').click();
  await entry(phone, 'Move In/Out').click();
  await expect(page.getByRole('banner')).toContainText('Move In/Out');
  await expect(page.locator('#mainMenuMobile img')).toHaveCount(0);

  // Each round begins by checking that the round before has closed the menu. The last way, Escape,
  // is checked after the loop, together with the focus it hands back to the menu button.
  for (const close of [
    () => entry(phone, 'Move In/Out').click(),
    () => page.getByRole('button', { name: 'Close menu' }).click(),
    () => page.keyboard.press('Escape'),
  ]) {
    await expect(menu(phone)).toBeHidden();
    await menuButton(phone).click();
    await expect(menu(phone).locator('[aria-current]')).toHaveText('Move In/Out');
    await close();
  }
  await expect(menu(phone)).toBeHidden();
  await expect(menuButton(phone)).toBeFocused();
});

test('a second tap on the heels of the first neither closes the menu nor picks from it', async ({
  phone,
  page,
}) => {
  // The clock must be in place before the app sets its timers. Once paused, it moves only by the
  // 100 ms run below, so for the app the second tap comes that soon after the first.
  await page.clock.install();
  await phone.signIn('staff');
  await page.clock.pauseAt(Date.now() + 60_000);
  await menuButton(phone).click();
  await page.clock.runFor(100);
  // The page has slid aside. A spinner on it never ends.
  await page.evaluate(async () => {
    // An endless animation has an `endTime` of Infinity and its `finished` promise never settles,
    // so waiting for it would hang the test.
    const slides = document
      .getAnimations()
      .filter(({ effect }) => effect?.getComputedTiming().endTime !== Infinity);
    await Promise.all(slides.map((slide) => slide.finished));
  });
  // `force` skips the wait for a steady, uncovered button, so the tap lands even where the menu is
  // not yet ready for it.
  await entry(phone, 'Language').click({ force: true });
  await page.clock.resume();
  // A trial click checks that the button could be clicked but does not click it. It shows that the
  // menu is still open without logging out.
  await entry(phone, 'Log Out').click({ trial: true });
  await expect(page).toHaveURL(/schedule\/list$/);
});

test("the bottom bar's screens are one step of the way back", async ({ phone, page }) => {
  await phone.signIn();
  await shortcuts(phone).getByText('Alerts').click();
  await expect(page).toHaveURL(/#\/member\/alerts\/list$/);
  await shortcuts(phone).getByText('Supervisor').click();
  await expect(shortcuts(phone).and(page.locator('[aria-current]'))).toHaveText('Supervisor');
  await page.getByRole('button', { name: 'Back' }).click();
  // One Back from Supervisor leads home, not to Alerts, although Alerts was opened in between.
  await expect(page).toHaveURL(/#\/member\/home$/);
});

test('offline, only what works offline opens, and Log Out still does', async ({ phone, page }) => {
  const refused = async () => {
    await expect(page.locator('.notAvailableOffline')).toContainText('Need internet connection');
    await page.getByRole('button', { name: 'OK' }).click();
  };
  await phone.signIn();
  await phone.openFromMenu('Employees');
  await expect(title(phone)).toHaveText('Employees');
  await expect(shortcuts(phone)).toHaveCount(2);
  await phone.loseSignal();

  await shortcuts(phone).getByText('Alerts').click();
  await refused();
  await phone.openFromMenu('Contact Us');
  await refused();
  // The menu is still open behind the refusal, so the mark can be read, and Home tapped, without
  // opening it again.
  await expect(menu(phone).locator('[aria-current]')).toHaveText('Employees');
  await entry(phone, 'Home').click();
  await expect(title(phone)).toHaveText('Brightside Cleaning');

  await phone.openFromMenu('Log Out');
  await expect(page.getByLabel('Username')).toBeVisible();
  await expect.poll(() => page.evaluate(() => localStorage.getItem('user'))).toBeNull();
});

test('without a signal, Schedule leads back from the page with the supervisor', async ({ phone, page }) => {
  await phone.signIn('staff');
  await shortcuts(phone).getByText('Supervisor').click();
  await expect(page.getByText('Emma Tremblay')).toBeVisible();
  await phone.loseSignal();
  await shortcuts(phone).getByText('Schedule').click();
  await expect(page).toHaveURL(/#\/member\/schedules\/schedule\/list$/);
  await expect(title(phone)).toHaveText('Luis Romero');
});

test("home shows a company's name as it is written, and says once that the password has changed", async ({
  phone,
  page,
}) => {
  await phone.signIn();
  await phone.openFromMenu('Contact Us');
  await expect(title(phone)).toHaveText('Contact Sparvik');
  // The name is changed in storage while another screen is open, so that home has to read it when
  // it opens next. Were it rendered as markup, `<b>` would be missing from the text.
  await page.evaluate(() => {
    const user = JSON.parse(localStorage.getItem('user')!) as object;
    localStorage.setItem('user', JSON.stringify({ ...user, companyname: 'Spick <b> & Span' }));
  });
  await store(phone, { passReset: '1' });
  // The first visit home shows the notice and uses it up, so the second must find none.
  for (const notices of [1, 0]) {
    await phone.openFromMenu('Home');
    await expect(title(phone)).toHaveText('Spick <b> & Span');
    await expect(page.getByText('Your password has been changed')).toHaveCount(notices);
    await phone.openFromMenu('Contact Us');
    await expect(title(phone)).toHaveText('Contact Sparvik');
  }
});
