/*
 * Opens the member screens by their addresses, as a bookmark would, and checks where the app ends
 * up with and without a sign-in. The screens come from the app's own list of states, so a new one
 * is tested without being entered here and is expected to open as itself unless a pattern in the
 * table names another. They are dealt out over four parts with two tests each.
 */
import { appStates } from '../../src/wiring/stateName.ts';
import { addressOf } from '../../src/wiring/states/testing/addressOf.ts';
import { activeBid, demoBids, type DemoBid } from '../bids/support/demoBids.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { enterAddress, expectScreen, store } from '../support/screens.ts';

/**
 * Keeps the innermost screens: with "member.x.y" in the list, "member.x" is left out. The added
 * dot matters, as "member.view" would otherwise be dropped because of "member.viewSelect".
 */
const screens = appStates.filter(
  (name) => name.startsWith('member.') && !appStates.some((other) => other.startsWith(`${name}.`)),
);

/**
 * The stored history below holds this screen, which is why so many screens without their record
 * lead back to it.
 */
const lastScreen = 'member.contactUs';

/** Where a screen leads that can't do without its record. */
const instead: [RegExp, string][] = [
  [/\.(alerts|timesheet)\.detail$/, lastScreen],
  [/^member\.(tickets\.ticket|inspections\.detail)\./, lastScreen],
  [/^member\.(inspectI|i)mage(Gallery|GalleryView|View|ViewFromSrc)$/, lastScreen],
  [/\.(panesCount|panesNotes|customer\.notes|customer\.building)$/, lastScreen],
  [/\.areasOptionsMulti\.(work|task|newTask)$/, lastScreen],
  [/^member\.email$/, lastScreen],
  [/^member\.tickets\.checklists\./, 'member.home'],
  [/^member\.checklists\.details\./, 'member.checklists.list.checklists'],
  [/\.bid\.rooms$/, lastScreen],
  [/\.(optionsViewJan\.|areasAdd)/, 'member.home'],
  [/^member\.view(Select)?$/, 'member.home'],
];

/** A bid of a trade that has the screen. */
function bidFor(screen: string): DemoBid {
  // A price screen names its trade in the last part, which has to be a key of demoBids;
  // "disinfect" is the one spelled differently. This test comes first, so the later patterns see
  // only the other screens.
  const trade = /\.price\.(\w+)$/.exec(screen)?.[1].replace('disinfect', 'disinfecting');
  if (trade) return demoBids[trade as keyof typeof demoBids];
  if (/panes/i.test(screen)) return demoBids.window;
  return /areasOptionsMulti|proposal2$/.test(screen) ? demoBids.carpet : demoBids.janitorial;
}

async function openBookmark({ page, site }: Phone, screen: string): Promise<void> {
  // From a blank page the app starts anew. A change of the part after # alone would leave the
  // running app in place.
  await page.goto('about:blank');
  await page.goto(`${site.url}/Mobile/#${addressOf(screen)}`);
  await expect(page.locator('#svStart'), screen).toHaveCount(0);
}

const parts = 4;
for (let part = 0; part < parts; part++) {
  // Part 0 takes screens 0, 4, 8 and so on, so each screen falls into exactly one part.
  const some = screens.filter((_, at) => at % parts === part);

  test(`a bookmark opens its screen, or the one meant instead (${part + 1} of ${parts})`, async ({
    phone,
  }) => {
    const errors: string[] = [];
    // Listening starts before the sign-in, so errors of the start count too. The list is never
    // emptied, and the first screen with an error ends the test under its name.
    phone.page.on('pageerror', ({ message }) => errors.push(message));
    phone.page.on('console', (line) => /^(ERROR|Transition)/.test(line.text()) && errors.push(line.text()));
    await phone.signIn();
    for (const screen of some) {
      // Written again for each screen, because the bid differs and the screen before may have
      // changed what was stored.
      await store(phone, {
        ...activeBid(bidFor(screen)),
        history: JSON.stringify([{ name: lastScreen, params: {} }]),
        customer: '{"id":"12","name":"A customer"}',
        prospect: '{"id":"131","name":"A prospect"}',
      });
      await openBookmark(phone, screen);
      // The first pattern that fits decides, and a screen that fits none has to open at its own
      // address.
      await expectScreen(phone, addressOf(instead.find(([names]) => names.test(screen))?.[1] ?? screen));
      // A review has no menu for whoever may have come from an e-mail.
      const hasMenu = !screen.startsWith('member.review.');
      await expect(phone.page.locator('#mainMenuMobile'), screen).toBeVisible({ visible: hasMenu });
      expect(errors, screen).toEqual([]);
    }
  });

  test(`a bookmark asks a stranger to sign in, unless it is a review (${part + 1} of ${parts})`, async ({
    phone,
  }) => {
    for (const screen of some) {
      await openBookmark(phone, screen);
      await expectScreen(phone, screen.startsWith('member.review.') ? addressOf(screen) : '/login');
    }
  });
}

test('an address that leads nowhere leaves the screen as it is', async ({ phone }) => {
  await phone.signIn();
  await enterAddress(phone, '/member/language');
  const choice = phone.page.getByText('English');
  await expect(choice).toBeVisible();
  // The address stays as it was typed while the language screen remains on show, so both are
  // checked.
  for (const address of ['/registration/account', '/member/schedules', '/member/home/']) {
    await enterAddress(phone, address);
    await expectScreen(phone, address);
    await expect(choice).toBeVisible();
  }
  await enterAddress(phone, '/member/tickets/ticket/');
  await expectScreen(phone, '/member/tickets/list');
});
