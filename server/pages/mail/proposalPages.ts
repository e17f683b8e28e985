/*
 * Gives the composer its draft for mailing a proposal and prints the proposal's PDF into an
 * attachment folder. Both pages find the bid through the user's own records, so one that can't be
 * found there ends in a 404. The print page stores the file under the attachmentKey it is sent,
 * the same kind of key by which the mail page collects its files.
 */
import type { FastifyInstance } from 'fastify';
import { requireUser } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Form } from '../form.ts';
import { foldersOf, requireMailer } from './mailer.ts';
import { proposalOf, proposalSheet } from './proposalSheet.ts';

/** What the composer asks for when it mails a proposal. */
export function proposalPages(app: FastifyInstance, site: Site) {
  app.post('/modules/:module/getEmailPrefs.php', (request) => {
    const { token, reportId, emailSource } = request.body as Form;
    const { module } = request.params as Form;
    const user = requireUser(site, token);
    const { name, contact } = proposalOf(site.recordsFor(user), module, reportId, emailSource);
    const company = user.company['companyname'];
    // Without a contact, or with one that has no first name, the mail opens with "Hello,".
    const greeting = contact?.['firstName'] ? `Dear ${contact['firstName']},` : 'Hello,';
    return {
      emailPref: {
        emailSubject: `${company} Proposal: ${name}`,
        emailBody: `${greeting}\n\nOur proposal is attached.\n\n${company}`,
      },
      emailData: {
        type: 'module',
        module,
        itemId: reportId,
        recipient: contact?.['email'] ?? '',
        isProposal: true,
        pdfName: `${name}.pdf`,
        pdfData: {},
      },
    };
  });

  app.post('/modules/printFromAngular.php', (request) => {
    const { token, id, module, attachmentKey } = request.body as Form;
    // No type is passed, so any one of the rights to mail is enough here.
    const user = requireMailer(site, token);
    const records = site.recordsFor(user);
    // Also refuses an unknown bid before any PDF is made.
    const { name } = proposalOf(records, module, id);
    const content = site.own.together(() => proposalSheet(user, records, module, id));
    const file = { name: `${name}.pdf`, content };
    foldersOf(site, user).put(attachmentKey, file);
    return true;
  });

  app.post('/modules/combinedBid/getNode.php', (request, reply) => {
    requireUser(site, (request.body as Form)['token']);
    return reply.type('text/plain').send('main');
  });
}
