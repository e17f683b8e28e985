// How long the PDF of an inspection with 60 photos takes to be made. README.md says what the figures mean.
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import type { Client } from '../server/testing/client.ts';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

/**
 * Fills an inspection with noisy photos and long notes, has the server mail a review of it, and
 * opens the link from that mail as its recipient would. Each run then taps the button that makes
 * the PDF, while timeReport follows the frames in the page. The last file is also searched for its
 * pages and pictures, which shows that the figures belong to a document of the intended size.
 */
const photoCount = 60;
const inspectionId = '2';

const { server, page, throttle, busyTime, stop } = await startBench();
try {
  const client = server.client();
  const { token } = await client.signIn('master');
  await page.goto(server.url);
  await addPhotosAndNotes(client, token, await drawPhotos(page));
  const reviewOptions = { linkToInsp: 1, notesAndImg: 3 };
  await client.json('/Email/emailFromJS.php', {
    token,
    email: {
      type: 'inspectionReview',
      itemId: inspectionId,
      recipients: 'ana@example.com',
      subject: 'Review',
      message: '',
      reviewOptions,
    },
  });
  // The newest mail, whose text ends with the link. Its origin is replaced by this server's below;
  // path, search and hash stay.
  const link = new URL(/http\S+$/.exec((await server.switches.outbox()).at(-1)!.text)![0]);
  await page.goto(`${server.url}${link.pathname}${link.search}${link.hash}`);
  await page.getByRole('button', { name: 'View Inspection' }).waitFor();
  await throttle();

  const figures: Record<string, number>[] = [];
  let contents = '';
  while (figures.length < runs) {
    const before = await busyTime();
    // Waiting begins before the tap, so a download that starts at once isn't missed.
    const saved = page.waitForEvent('download');
    const times = await page.evaluate(timeReport);
    figures.push({ ...times, 'main thread busy (ms)': (await busyTime()) - before });
    // Latin-1 turns each byte into one character, so the length is the file's size in bytes and
    // the patterns can search binary data.
    contents = readFileSync(await (await saved).path(), 'latin1');
  }
  // The patterns end at a line's end, so /Type /Pages, the node above the pages, isn't counted as
  // a page.
  const count = (what: RegExp) => contents.match(what)?.length;
  console.log(
    `${count(/\/Type \/Page$/gm)} pages, ${count(/\/Subtype \/Image$/gm)} pictures, ${contents.length >> 20} MB`,
  );
  report('PDF of an inspection with 60 photos', figures, {
    'made (ms)': 2000,
    'longest time without a frame (ms)': 100,
  });
} finally {
  await stop();
}

/** As large as those of a phone's camera, thanks to their noise. */
function drawPhotos(page: Page): Promise<string[]> {
  // The count is passed in because the callback runs in the page, where photoCount doesn't exist.
  return page.evaluate((count) => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 900, height: 675 });
    const context = canvas.getContext('2d')!;
    return Array.from({ length: count }, () => {
      const pixels = context.createImageData(900, 675);
      // Every fourth byte is the opacity and stays 255; the colours vary at random from 110 to
      // 145, which JPEG compresses badly.
      pixels.data.forEach((_, at) => (pixels.data[at] = at % 4 === 3 ? 255 : 110 + Math.random() * 35));
      context.putImageData(pixels, 0, 0);
      return canvas.toDataURL('image/jpeg', 0.95);
    });
  }, photoCount);
}

async function addPhotosAndNotes(client: Client, token: string, photos: string[]) {
  const { data } = await client.api('/Janitorial/InspectionInspectToItem/getInspectItemsByInspectionId', {
    inspectionId,
  });
  const items = data as { id: string }[];
  // 77 characters 96 times, so 7392 for each item.
  const comment = 'The floor near the entrance was wet again, and the mats had not been turned. '.repeat(96);
  for (const { id } of items)
    await client.api('/Janitorial/InspectionInspectToItem/saveComment', { id, comment });
  for (const [at, imageData] of photos.entries()) {
    // Deals the photos out in turn: with 25 items, photo 25 goes to the first again and photo 59
    // to the tenth.
    const { id } = items[at % items.length];
    const imageName = `bench-${at}`;
    await client.json('/images/saveImage.php', { token, id, imageType: 'Inspects', imageName, imageData });
    await client.api('/Janitorial/InspectionInspectImage', { inspectToItemId: id, name: imageName });
  }
}

/** Runs in the page: from the tap until the file is there, and the longest time without a frame meanwhile. */
async function timeReport(): Promise<Record<string, number>> {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const isBusy = () => !!document.querySelector('.report progress');
  const start = await frame();
  [...document.querySelectorAll<HTMLElement>('.report button')].at(-1)!.click();
  let frozen = 0;
  let last = start;
  do {
    const now = await frame();
    // Frames at 1000, 1016, 1180 and 1196 give 164, the longest gap.
    frozen = Math.max(frozen, now - last);
    last = now;
  } while (isBusy() || last - start < 100);
  return { 'made (ms)': last - start, 'longest time without a frame (ms)': frozen };
}
