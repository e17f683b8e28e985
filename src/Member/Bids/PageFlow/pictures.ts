import type { PageSource } from './pageSource';
import { siteAddress } from './proposalMarkup';

const longestWait = 3000;

/**
 * Fetches the pictures of the texts that are measured there: one that arrived later would make its page too tall. Gives them
 * to be held on to, since the browser draws a picture at once only while it is in use.
 */
export async function fetchPictures(
  { steps, logos }: PageSource,
  page: Document,
): Promise<HTMLImageElement[]> {
  const measured = steps.filter(({ kind }) => kind === 'pour' || kind === 'sample').map(({ text }) => text);
  const addresses = new Set([
    ...logos,
    ...measured.flatMap((text) => [...text.matchAll(/<img\b[^>]*?\bsrc="([^"]+)"/gi)].map(([, src]) => src)),
  ]);
  const pictures = [...addresses].map((address) => {
    const picture = page.createElement('img');
    picture.src = siteAddress(address.replaceAll('&amp;', '&'));
    return picture;
  });
  const all = Promise.allSettled(pictures.map((picture) => picture.decode()));
  if (pictures.length) await Promise.race([all, new Promise((resolve) => setTimeout(resolve, longestWait))]);
  return pictures;
}
