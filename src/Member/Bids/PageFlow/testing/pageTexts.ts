/*
 * Lays out the steps on counting pages and returns one list of readable texts, with each header
 * slotted in before the page that followed it.
 */
import type { PageStep } from '../pageStep';
import { PageViewer } from '../pageViewer';
import { CountingSurface, readable } from './countingSurface';

/** What can be read on each page, and the headers between them. */
export function pageTexts(steps: PageStep[], room = 1000): string[] {
  const surface = new CountingSurface(room);
  Array.from(new PageViewer(surface).layOut(steps));
  const texts = surface.pages.map(
    ({ text, pageClass }) => readable(text) + (pageClass ? ` (${pageClass})` : ''),
  );
  // Going from the last header to the first keeps the earlier places valid while the list grows.
  surface.headers.toReversed().forEach((header) => {
    const [, place, name] = /^(\d+): (.*)/.exec(header)!;
    texts.splice(Number(place), 0, name);
  });
  return texts;
}
