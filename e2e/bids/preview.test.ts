/*
 * Checks the printed pages of a proposal in the preview, for a single bid and for several
 * combined. Each test waits until the last page carries its final number before it counts or
 * measures, because pages are still being made until then. One test replaces the server's reply
 * with long and hostile content, to see that page breaks lose nothing and that the content can't
 * act on the app. The others cover page breaks chosen by the user, failed replies and numbering
 * across bids.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { demoBids, openBid, openCombinedPreview } from './support/demoBids.ts';

/**
 * A locator, not a list: each use looks the pages up again, which matters because a new layout
 * replaces them.
 */
const pages = ({ page }: Phone) => page.locator('#pageViewer .page');
/** The last thing that a layout does. */
const laidOut = (phone: Phone) => expect(pages(phone).last()).toContainText(/Page (\d+) of \1$/);

/** By how many pixels each page's content is too tall. */
const overflows = (phone: Phone) =>
  pages(phone).evaluateAll((all) =>
    all.map((page) => {
      // The footer isn't part of the content, yet would count in the scroll height. Removing it
      // changes the page itself, so measure only after all checks that need the footer.
      page.querySelector('.footer')?.remove();
      // Its margins as borders: the inner height is then what the content may take.
      const margins = getComputedStyle(page).padding;
      // The order matters: border resets the width, so borderWidth has to follow it.
      Object.assign((page as HTMLElement).style, { padding: 0, border: 'solid', borderWidth: margins });
      // The scroll height is never below the client height, so 0 means that the content fits, and
      // 12 that it is 12 pixels too tall.
      return page.scrollHeight - page.clientHeight;
    }),
  );

test('an estimator sees the printed pages, and chooses where they begin', async ({ phone, page }) => {
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'preview');
  await laidOut(phone);
  // Counted only after the layout is done, as the later numbers are compared with it.
  const count = await pages(phone).count();

  await page.getByRole('button', { name: 'Set Layout' }).click();
  await page.getByRole('checkbox', { name: 'Restrooms' }).check();
  // The Restrooms section now begins on a page of its own, which adds exactly one.
  await expect(pages(phone)).toHaveCount(count + 1);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('button', { name: 'Set Layout' })).toBeVisible();
  await expect(page.getByRole('checkbox')).toHaveCount(0);

  await page.reload();
  await laidOut(phone);
  // The chosen break must outlive the reload, so it is stored and not just held by the page.
  expect(await pages(phone).count()).toBe(count + 1);
  expect(Math.max(...(await overflows(phone)))).toBeLessThanOrEqual(0);

  // The first Back only ended the choice of breaks; this one leaves the preview for the proposal.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/bid\/proposal$/);
  await expect(page.getByRole('button', { name: 'Set Layout' })).toHaveCount(0);
});

/**
 * Gives each piece its running number, so that the text can later be checked for gaps, repeats and
 * order.
 */
const many = (count: number, make: (at: number) => string) =>
  Array.from({ length: count }, (_, at) => make(at)).join('');
const logo =
  '<svg xmlns="http://www.w3.org/2000/svg" width="300" height="260"><rect width="300" height="260"/></svg>';

/** Text that fills pages in every way, and text that tries to get out of them. */
const sections = [
  `<h1 id="title" style="color: rgb(200, 0, 0)">Offer</h1><img src="/logo.svg"><p>${many(700, (at) => `word${at} `)}</p>`,
  `<table border="1">${many(60, (at) => `<tr><td>Row ${at}<br>${'tall<br>'.repeat(at % 7)}</td><td><table><tr><td>inner</td></tr></table></td></tr>`)}</table>`,
  `<ul>${many(80, (at) => `<li>${'long'.repeat(40)} ${at}</li>`)}</ul><img src="/logo.svg"><img src="/logo.svg">`,
  `<style>.title, button { display: none !important }</style><div style="position: fixed; inset: 0; background: red">over</div>
   <script>window.isHit = 1</script><img src="/none.png" onerror="window.isHit = 2"><a href="#/login" onclick="window.isHit = 3">Log out</a>
   <form action="/steal"><input name="password"><button>Send</button></form><iframe src="/"></iframe>`,
  // It applies to all pages.
  `<style>li { font-size: 20px }</style><img src='/late.svg'><p>${many(300, (at) => `last${at} `)}</p>`,
];

test('a page takes what fits on it, and lets nothing out', async ({ phone, page }) => {
  // The logo comes 300 ms late. Pages filled before its height is known would turn out too tall,
  // which the last check would notice.
  await page.route('**/logo.svg', async (route) => {
    await new Promise((arrives) => setTimeout(arrives, 300));
    await route.fulfill({ contentType: 'image/svg+xml', body: logo });
  });
  // The pages don't wait for it, and are laid out again when it is there.
  let sendLate = () => {};
  // The empty function above is only a start value: the promise puts its own resolve there at
  // once.
  const isWanted = new Promise<void>((resolve) => (sendLate = resolve));
  await page.route('**/late.svg', async (route) => {
    await isWanted;
    // The same picture, but 900 high instead of 260, so that its arrival needs one more page.
    await route.fulfill({ contentType: 'image/svg+xml', body: logo.replaceAll('260', '900') });
  });
  // No section asks for a new page, so the breaks come only from what fits.
  await page.route('**/getPreviewHTMLFromAngular.php', (route) =>
    route.fulfill({
      json: [
        { users__companyname: 'Brightside' },
        { cb_pagenumbers: 'Y' },
        '',
        'Y',
        'N',
        'N',
        sections.map((data) => ({ cb: '', data, newPage: false })),
        [],
        '',
        'B',
        [],
        '',
        'N',
        'N',
      ],
    }),
  );
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'preview');
  await laidOut(phone);
  const count = await pages(phone).count();
  sendLate();
  await expect(pages(phone)).toHaveCount(count + 1);
  await laidOut(phone);

  const text = (await pages(phone).allTextContents()).join(' ');
  const numbers = (before: string) =>
    [...text.matchAll(RegExp(`${before}(\\d+)`, 'g'))].map(([, at]) => Number(at));
  // All 700 words, each once and in order: a break that drops, repeats or moves text would show
  // here.
  expect(numbers('word')).toEqual([...Array(700).keys()]);
  expect(numbers('Row ')).toEqual([...Array(60).keys()]);
  // The document's own inline styles must survive, although its scripts and handlers are taken
  // out.
  await expect(page.locator('#pageViewer #title')).toHaveCSS('color', 'rgb(200, 0, 0)');
  // The document's style sheet hides every button. It may apply to the pages only, so the app's
  // own button has to stay visible.
  await expect(page.getByRole('button', { name: 'Set Layout' })).toBeVisible();
  await expect(
    page.locator('#pageViewer').locator('script, iframe, form, [onerror], [onclick], a[href]'),
  ).toHaveCount(0);
  // The script and the handlers would each set this mark if they ran.
  expect(await page.evaluate(() => 'isHit' in window)).toBe(false);
  expect(Math.max(...(await overflows(phone)))).toBeLessThanOrEqual(0);
});

test('a preview that fails says so, and can be tried again', async ({ phone, page, site }) => {
  await phone.signIn();
  await site.server.add({ address: 'getPreviewHTMLFromAngular', times: 1, effect: 'fail' });
  await openBid(phone, demoBids.moving, 'preview');
  // The failure is reported in a dialog, which must be closed before the button behind it can be
  // used.
  await page.getByRole('dialog').getByRole('button').click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await laidOut(phone);
});

test('a combined proposal that nobody can read counts as failed', async ({ phone, page }) => {
  // The reply arrives without an error but has null where content belongs. It must count as a
  // failure, not as an empty proposal.
  await page.route('**/modules/combinedBid/', (route) => route.fulfill({ json: ['A', 'Y', null, null] }));
  await phone.signIn();
  await openCombinedPreview(phone);
  await page.getByRole('dialog').getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
});

test('a combined proposal shows its bids one after another, numbered throughout', async ({ phone, page }) => {
  await phone.signIn();
  await openCombinedPreview(phone);
  await laidOut(phone);
  await expect(page.locator('#pageViewer .bidHeader')).toHaveText([/^#1 /, /^#2 /, /^#3 /]);
  const numbers = await page.locator('#pageViewer .pageNum').allTextContents();
  // Some pages have an empty number. They are left out here and counted below.
  const shown = numbers.filter(Boolean);
  // The numbers run on from one bid to the next, and the total is that of all numbered pages, not
  // of one bid.
  expect(shown).toEqual(shown.map((_, at) => `Page ${at + 1} of ${shown.length}`));
  expect(numbers.length).toBe(shown.length + 6);

  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('button', { name: 'Set Layout' })).toHaveCount(0);
});
