import type { FastifyInstance } from 'fastify';
import { Refusal } from '../../refusal.ts';
import { requireUser, type SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import { bidsOf } from '../../tables/bids/tables.ts';
import { tradeNamed } from '../../tables/bids/trades.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import type { Form } from '../form.ts';
import { foldersOf, requireMailer } from './mailer.ts';
import { Sheet } from './sheet.ts';

/** What the composer asks for when it mails a proposal. The PDF is a cover sheet only. */
export function proposalPages(app: FastifyInstance, site: Site) {
  app.post('/modules/:module/getEmailPrefs.php', (request) => {
    const { token, reportId, emailSource } = request.body as Form;
    const { module } = request.params as Form;
    const user = requireUser(site, token);
    const { name, contact } = proposalOf(user, module, reportId, emailSource);
    const company = user.company['companyname'];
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
    const user = requireMailer(site, token);
    const { name, contact } = proposalOf(user, module, id);
    const sheet = new Sheet(String(user.company['companyname']), 'Proposal');
    sheet.fact('Bid', name);
    sheet.fact('For', contact?.['name']);
    foldersOf(site, user).put(attachmentKey, { name: `${name}.pdf`, content: sheet.bytes() });
    return true;
  });

  app.post('/modules/combinedBid/getNode.php', (request, reply) => {
    requireUser(site, (request.body as Form)['token']);
    return reply.type('text/plain').send('main');
  });

  function proposalOf(user: SignedIn, module: unknown, id: unknown, source?: string) {
    const records = site.recordsFor(user);
    const trade = tradeNamed(module);
    const bid = trade && records.get(bidsOf[trade.moduleName], id);
    if (!bid) throw new Refusal(404, 'There is no such bid');
    const building =
      source === 'building' ? records.get(customerBuilding, bid['customerBuildingId']) : undefined;
    return {
      name: bid[trade.columns.name],
      contact: building ?? records.get(customer, bid[trade.columns.customer]),
    };
  }
}
