/*
 * Serves the pages around e-mail attachments: one makes a folder, one puts an uploaded file into
 * it, and one opens a file of a recorded e-mail. The first two know the sender by a token in the
 * request's fields, the last by the session. The folder's key ties them together: an upload has to
 * name an existing one, and opening goes from the module and e-mail to the e-mail's record, and
 * from the key there to the folder.
 */
import multipart from '@fastify/multipart';
import type { FastifyInstance } from 'fastify';
import { Refusal } from '../../refusal.ts';
import { ServerSession } from '../../session/serverSession.ts';
import { notSignedIn, type SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import { mailHistories } from '../../tables/email/histories.ts';
import { inspectionHistory } from '../../tables/inspections/tables.ts';
import { escapeHtml } from '../escapeHtml.ts';
import type { Form } from '../form.ts';
import type { Attachment } from './attachmentFolders.ts';
import { foldersOf, requireMailer } from './mailer.ts';
import { readMultipart } from './readMultipart.ts';

/** What a browser may show in place. Any other file could bring a script into the site's origin. */
const shownTypes = new Map([
  ['pdf', 'application/pdf'],
  ['png', 'image/png'],
  ['gif', 'image/gif'],
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
]);

export function attachmentPages(app: FastifyInstance, site: Site) {
  // The limit is 26,214,400 bytes for each file. Fastify loads a registered plugin before it
  // starts to serve, so the promise need not be awaited.
  void app.register(multipart, { limits: { fileSize: 25 * 1024 * 1024 } });

  // The answer is the bare key as text, not JSON. The caller sends it back as `attachmentKey` with
  // uploads and with the e-mail.
  app.post('/Email/generateAttachmentKey.php', (request, reply) => {
    const user = requireMailer(site, (request.body as Form)['token']);
    return reply.type('text/plain').send(foldersOf(site, user).create());
  });

  app.post('/Email/uploadEmailAttachments.php', async (request) => {
    // The token is itself a field of the multipart body, so the body has to be read before the
    // sender is known.
    const { fields, files } = await readMultipart(request);
    const folders = foldersOf(site, requireMailer(site, fields['token']));
    // The file's field is named after the upload: for the `uploadKey` "1_ticket" it is
    // "1_ticket[0]".
    const file = files.get(`${fields['uploadKey']}[0]`);
    if (!file) throw new Refusal(400, 'There is no file in this request');
    folders.put(fields['attachmentKey'], file);
    return true;
  });

  app.get('/modules/openAttachment.php', (request, reply) => {
    const query = request.query as Form;
    const session = new ServerSession(site, request, reply);
    const { user } = session;
    // Without a user there is no file, but nothing is thrown yet, since the viewer below has to
    // answer in that case too.
    const file = user && visibleFile(user, query);
    // The last extension decides, in any case: "Plan.v2.PDF" counts as pdf. An unlisted one leaves
    // `type` undefined, which below means a download.
    const type = shownTypes.get(file?.name.split('.').at(-1)?.toLowerCase() ?? '');

    // A phone has no other way back than this page, so it gets one also without the file.
    if (query['create']) {
      const { id = '', name = '', module = '' } = query;
      // An address that is only a query leads back to this same path. It leaves out `create`, so
      // following it gives the file itself and not the viewer again.
      const url = `?${new URLSearchParams({ id, name, module }).toString()}`;
      const back = query['useReferer'] ? String(session.data['referer']) : '';
      return reply.type('text/html').send(viewer(name, back, file && { url, type }));
    }
    if (!user) throw notSignedIn();
    if (!file) throw new Refusal(404, 'There is no such attachment');
    // Asking for `inline` is not enough: a file whose type isn't listed is still sent as a
    // download.
    const disposition = query['inline'] && type ? 'inline' : 'attachment';
    return reply
      .type(type ?? 'application/octet-stream')
      .header('x-content-type-options', 'nosniff')
      .header('content-disposition', `${disposition}; filename*=UTF-8''${headerEncoded(file.name)}`)
      .send(file.content);
  });

  /** The session decides who asks; `UAI` in the URL is not trusted. */
  function visibleFile(user: SignedIn, { module = '', id = '', name = '' }: Form): Attachment | undefined {
    const history = mailHistories.get(module);
    const visible = site.recordsFor(user);
    // The app names an inspection's e-mail by the entry of its time line.
    const emailId = module === 'inspections' ? visible.get(inspectionHistory, id)?.['emailId'] : id;
    // The attachment is looked up by e-mail and name among the records that this user may see. An
    // unknown module, an entry without an e-mail and a foreign record all end the same way, as no
    // file.
    if (!history || !emailId || !visible.count(history.attachments, { [history.parent]: emailId, name }))
      return undefined;
    // The key is read from the account's records, not the user's view, because the check above has
    // already decided what the user may see.
    const key = site.records(user.account).get(history.emails, emailId)?.['attachmentKey'];
    const files = key ? foldersOf(site, user).filesOf(key) : [];
    return files.find((file) => file.name === name);
  }
}

/**
 * `encodeURIComponent` leaves these four signs alone, but the `filename*` form doesn't allow them
 * bare. "O'Neil (1).pdf" becomes "O%27Neil%20%281%29.pdf".
 */
const headerEncoded = (name: string) =>
  encodeURIComponent(name).replace(/['()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16)}`);

/**
 * Builds the page around a file, or around a message and no download link when there is none.
 */
function viewer(name: string, referer: string, file?: { url: string; type?: string }) {
  // A referer becomes a link only if it is a page of the mobile app. Others, an empty one
  // included, lead to the app's home.
  const back = referer.startsWith('Mobile/#/') ? `/${referer}` : '/Mobile/#/member/home';
  // The address is escaped once, here, so what is added to it in the markup is written already
  // escaped, as `&amp;inline=1`.
  const url = escapeHtml(file?.url ?? '');
  const content = file
    ? `<object data="${url}&amp;inline=1" type="${file.type ?? ''}" aria-label="${escapeHtml(name)}">
        <p>This browser can't show the file here. Download it to open it.</p>
      </object>`
    : '<p>This attachment could not be found.</p>';
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${escapeHtml(name)}</title>
<style>
  body { display: flex; flex-direction: column; height: 100dvh; margin: 0; font: 16px/1.5 system-ui; }
  header { display: flex; align-items: center; color: #0b63a5; border-bottom: 1px solid #d3dbe1; }
  h1 { flex: 1; margin: 0; color: #14212b; font-size: 18px; text-align: center; overflow-wrap: anywhere; }
  a { padding: 16px; color: inherit; text-decoration: none; }
  object { flex: 1; width: 100%; min-height: 0; object-fit: contain; }
  p { padding: 24px; text-align: center; }
</style>
<header>
  <a href="${escapeHtml(back)}">Back</a>
  <h1>${escapeHtml(name)}</h1>
  ${file ? `<a href="${url}">Download</a>` : ''}
</header>
${content}
</html>`;
}
