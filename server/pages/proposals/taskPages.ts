/*
 * Serves the web pages on which a phone's user reads a proposal, sets its options or is led back
 * to a tab of the app. Single bids go through `show`, combined ones have a route of their own, and
 * measuring and pricing are plain redirects. Pages are made inside the function given to
 * `sendShell`, so that a refusal on the way, such as for a missing session, becomes a readable
 * page.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { combinedProposals } from '../../proposals/combined.ts';
import { toHtml } from '../../proposals/html.ts';
import type { Proposal } from '../../proposals/proposal.ts';
import { sheetsOf } from '../../proposals/sheets.ts';
import { ServerSession } from '../../session/serverSession.ts';
import type { Site } from '../../site.ts';
import { tradeNamed } from '../../tables/bids/trades.ts';
import { escapeHtml } from '../escapeHtml.ts';
import type { Form } from '../form.ts';
import { activeBid, activeCombinedBid, combinedFolder, proposalFolders } from './activeBid.ts';
import { picturesFor } from './highlightPages.ts';
import { optionsPage, returnKey } from './optionsPage.ts';
import { proposalOfActive } from './previewPages.ts';
import { inApp, measurementsOf, priceOf, sendShell, tabOf } from './shell.ts';

/** The pages that the app opens with `?task=`, each with a way back into it. */
export function taskPages(app: FastifyInstance, site: Site) {
  // The task may stand in the query or in the path; both forms end in `show`.
  for (const folder of proposalFolders) {
    app.get(`${folder}/`, (request, reply) => show((request.query as Form)['task'], request, reply));
    app.get(`${folder}/_/task/:task`, (request, reply) =>
      show((request.params as Form)['task'], request, reply),
    );
  }

  function show(task: string | undefined, request: FastifyRequest, reply: FastifyReply) {
    if (task === 'proposalOptions') return sendShell(reply, () => optionsPage(site, request, reply));
    // Tasks without a page are turned away before the session is looked at.
    if (task !== 'preview') return reply.callNotFound();
    return sendShell(reply, () => {
      const bid = activeBid(site, request, reply);
      // The query serves as the request's choices, so a link can carry them just as the app's
      // posted body does.
      const proposal = proposalOfActive(site, bid, request.query as Form);
      return {
        title: proposal.subject.name,
        back: tabOf(bid.trade),
        links: [
          { text: 'Printed pages', href: inApp('bids/bid/preview') },
          { text: 'Options', href: '?task=proposalOptions' },
        ],
        content: sheets(proposal, request),
      };
    });
  }

  /** A phone's user measures and prices a bid in the app. */
  const tabs = {
    priceGenerator: priceOf,
    areaMeasurements: measurementsOf,
    areas: measurementsOf,
    layoutMeasurements: measurementsOf,
    'paneCounts/': measurementsOf,
  };
  // The key is the end of the path, so the slash in 'paneCounts/' is part of its route. For a
  // Window bid it leads to `bids/bid/panes`, for another trade to `bids/bid/areas`.
  for (const [task, tabOfTrade] of Object.entries(tabs)) {
    app.get(`/modules/:module/_/task/${task}`, (request, reply) => {
      // The module comes from the URL and may name no trade, which gives a 404 instead of a
      // redirect.
      const trade = tradeNamed((request.params as Form)['module']);
      return trade ? reply.redirect(tabOfTrade(trade)) : reply.callNotFound();
    });
  }

  app.get(combinedFolder, (request, reply) =>
    sendShell(reply, () => {
      const { user, combined } = activeCombinedBid(site, request, reply);
      const records = site.recordsFor(user);
      const members = site.own.together(() => combinedProposals(records, user, combined['id']));
      // One route serves both views: the preview prints every member's sheets, while any other
      // task, or none, gives the list of names.
      const isPreview = (request.query as Form)['task'] === 'combinedBidPreview';
      const printed = { text: 'Printed pages', href: inApp('combined/preview') };
      if (!isPreview) {
        // Only the list stores its URL, under the key shared with the options page; a visit to the
        // preview leaves the stored one as it is.
        new ServerSession(site, request, reply).change((all) => (all[returnKey] = request.url));
      }
      return {
        title: 'Combined proposal',
        back: inApp('combined/proposal'),
        links: isPreview
          ? [printed]
          : [
              { text: 'Preview', href: '?task=combinedBidPreview' },
              { text: 'Names and order', href: inApp('bids/bid/proposalOptions') },
            ],
        content: members
          .map((member, at) => {
            // Numbered from 1 in the order of `members`. The name is escaped where it is used, as
            // `content` goes into the page as markup.
            const name = `#${at + 1} ${member.subject.name}`;
            return isPreview
              ? `<h2>${escapeHtml(name)}</h2>${sheets(member, request)}`
              : `<p class="row">${escapeHtml(name)}<span>${escapeHtml(member.subject.trade.label)}</span></p>`;
          })
          .join(''),
      };
    }),
  );
}

/**
 * With no sheets the joined text is empty and therefore falsy, which brings up the notice instead
 * of a blank page.
 */
const sheets = (proposal: Proposal, request: FastifyRequest) =>
  sheetsOf(proposal)
    .map((sheet) => `<section class="sheet">${toHtml(sheet, { pictures: picturesFor(request) })}</section>`)
    .join('') || '<p class="sheet">Nothing is chosen for this proposal yet.</p>';
