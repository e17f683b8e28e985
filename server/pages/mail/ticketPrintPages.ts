/*
 * Serves a ticket's PDF in two ways: stored in an attachment folder for an e-mail, or sent
 * straight to a signed-in browser. Both get it from sheetOf, which reads the ticket through the
 * user's own records and answers 404 if it isn't found there. The upload page only checks the
 * token.
 */
import type { FastifyInstance } from 'fastify';
import { Refusal } from '../../refusal.ts';
import { ServerSession } from '../../session/serverSession.ts';
import { notSignedIn, requireUser, tokenOf, type SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import { ticket } from '../../tables/tickets/tables.ts';
import type { Form } from '../form.ts';
import { foldersOf, requireMailer } from './mailer.ts';
import { readMultipart } from './readMultipart.ts';
import { ticketSheet } from './ticketSheet.ts';

export function ticketPrintPages(app: FastifyInstance, site: Site) {
  app.post('/tickets/ticketPrint.php', (request) => {
    const { id, attachmentKey } = request.body as Form;
    // Storing a file for a mail takes the right to mail, whereas the GET page below asks only for
    // a session.
    const user = requireMailer(site, tokenOf(request));
    foldersOf(site, user).put(attachmentKey, sheetOf(user, id));
    return true;
  });

  // Templates and the bulk print get the placeholder of the site's pages.
  app.get('/tickets/ticketPrint.php', (request, reply) => {
    const { id, isTemplate } = request.query as Form;
    if (!id || isTemplate === 'true') return reply.callNotFound();
    const { user } = new ServerSession(site, request, reply);
    if (!user) throw notSignedIn();
    return reply.type('application/pdf').send(sheetOf(user, id).content);
  });

  // For the bulk print, so nothing is kept.
  app.post('/tickets/uploadPrint.php', async (request) => {
    // The token is one of the form's parts, so the form has to be read before the user can be
    // checked.
    requireUser(site, (await readMultipart(request)).fields['token']);
    return true;
  });

  function sheetOf(user: SignedIn, id: unknown) {
    const records = site.recordsFor(user);
    const row = records.get(ticket, id);
    if (!row) throw new Refusal(404, 'This ticket no longer exists');
    return ticketSheet(user, records, row);
  }
}
