import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from '@playwright/test';

// Each check gives its findings as lines of text; none means that it has passed.

/** A list that grows with every error in the console, uncaught ones and failed requests included. */
export function watchConsole(page: Page): string[] {
  const errors: string[] = [];
  page.on('pageerror', ({ message }) => errors.push(message));
  page.on('console', (line) => {
    if (line.type() === 'error') errors.push(`${line.text()} (${line.location().url})`);
  });
  return errors;
}

/** The page and whatever scrolls in it. Fields scroll their text; a row of tabs and a strip of weeks are meant to scroll. */
export function sidewaysScrollers(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const scrolls = (element: Element) =>
      element === document.scrollingElement || /auto|scroll/.test(getComputedStyle(element).overflowX);
    return [...document.querySelectorAll(':not(input, #tabsHeader, sv-week-display *)')]
      .filter((element) => element.scrollWidth > element.clientWidth && scrolls(element))
      .map(
        ({ localName, scrollWidth, clientWidth }) => `<${localName}>: ${scrollWidth} px in ${clientWidth} px`,
      );
  });
}

const wcag22AA = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];

export async function accessibilityViolations(page: Page): Promise<string[]> {
  // The legacy mode opens no second page for each run. It leaves out only frames of other origins.
  const axe = new AxeBuilder({ page }).setLegacyMode().options({ resultTypes: ['violations'] });
  const { violations } = await axe.withTags(wcag22AA).analyze();
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary }) => `${id}: ${html}\n${failureSummary}`),
  );
}
