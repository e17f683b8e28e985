import type { PageStep } from './pageStep';
import { siteAddress } from './proposalMarkup';

const longestWait = 3000;

export interface Pictures {
  readonly images: readonly HTMLImageElement[];
  /** Resolves when none is under way any more: with true if one came too late for the first layout. */
  readonly cameLate: Promise<boolean>;
}

/**
 * Fetches the pictures of the texts that are measured in `page`: one that arrives later makes its page too tall. Waits
 * a few seconds for them.
 */
export async function fetchPictures(
  steps: readonly PageStep[],
  logos: readonly string[],
  page: Document,
): Promise<Pictures> {
  const measured = steps.filter(({ kind }) => kind === 'pour' || kind === 'sample');
  const addresses = new Set([...logos, ...measured.flatMap(({ text }) => picturesOf(text))]);
  const images = [...addresses].map((address) => {
    const image = page.createElement('img');
    image.src = siteAddress(address);
    return image;
  });
  const all = Promise.allSettled(images.map((image) => image.decode()));
  if (images.length) await Promise.race([all, new Promise((resolve) => setTimeout(resolve, longestWait))]);
  const late = images.filter((image) => !image.complete);
  return { images, cameLate: all.then(() => late.some((image) => image.naturalHeight > 0)) };
}

function picturesOf(text: string): string[] {
  if (!/<img\b/i.test(text)) return [];
  const { content } = Object.assign(document.createElement('template'), { innerHTML: text });
  return Array.from(content.querySelectorAll('img'), (image) => image.getAttribute('src') ?? '').filter(
    Boolean,
  );
}
