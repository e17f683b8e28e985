/*
 * Each row of the screen table becomes a test that walks to the screen by its steps, checks its
 * URL and text, then measures it. Rows of the same user share a visitor, kept in a map that lives
 * as long as the worker; rows without a user share the one under undefined. A row ends with
 * closeApp, which readies that phone for the next.
 */
import { companyDay } from '../../server/demo/days.ts';
import { expect, test as base } from '../support/app.ts';
import { accessibilityViolations, sidewaysScrollers } from './checks.ts';
import { takePictures } from './pictures.ts';
import { rows } from './rows.ts';
import { inTurn, open, pathOf } from './steps.ts';
import { textFaults } from './textFaults.ts';
import { Visitor } from './visitor.ts';

type Visitors = Map<string | undefined, Visitor>;

const test = base.extend<object, { visitors: Visitors }>({
  visitors: [
    async ({}, use) => {
      const visitors: Visitors = new Map();
      await use(visitors);
      await leave(visitors);
    },
    { scope: 'worker' },
  ],
});

async function leave(visitors: Visitors) {
  for (const { phone } of visitors.values()) await phone.page.context().close();
  visitors.clear();
}

/** The work day of the demo data. On the next one they have no jobs of today. */
let demoDay = companyDay(0);

test.use({ actionTimeout: 15_000 });

for (const { name, state, user, shows, steps = [open(state)] } of rows) {
  test(name, async ({ browser, site, visitors }) => {
    // Leaving empties the map, so the lookup below finds nobody and this row's visitor arrives
    // only after the demo data is restored.
    if (demoDay !== companyDay(0)) {
      demoDay = companyDay(0);
      await leave(visitors);
      await site.server.restoreDemo();
    }
    const visitor = visitors.get(user) ?? (await Visitor.arrive(browser, site, user));
    // Stored before the steps run, so leave also closes the context of a row that fails.
    visitors.set(user, visitor);
    const { page } = visitor.phone;

    await inTurn(...steps)(visitor.phone);
    await expect(page).toHaveURL(new RegExp(`${pathOf(state)}(\\?.*)?$`));
    await expect(page.getByText(shows).filter({ visible: true }).first()).toBeVisible();
    await visitor.settle();
    if (process.env['TOUR_PICTURES']) await takePictures(visitor, name);

    await visitor.scrollToTop();
    const accessibility = visitor.hasLargeText ? [] : await accessibilityViolations(page);
    await page.setViewportSize({ width: 360, height: 640 });
    await visitor.settle();
    // Gathered before the one comparison, so a failure shows all four lists. With large text, only
    // sideways and text are measured.
    const findings = {
      accessibility,
      sideways: await sidewaysScrollers(page),
      text: visitor.hasLargeText ? await textFaults(page) : [],
      // Large text is set by a script, to which sandboxed frames object.
      console: visitor.hasLargeText ? [] : visitor.errors,
    };
    expect(findings).toEqual({ accessibility: [], sideways: [], text: [], console: [] });

    // A row that fails needs no clearing up: Playwright goes on in a new worker.
    await visitor.closeApp();
  });
}
