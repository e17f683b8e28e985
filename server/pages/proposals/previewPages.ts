/*
 * Answers the app's preview requests for single and combined bids. Each route finds the bid that
 * the session has active, writes its proposal or proposals within one `site.own.together` call,
 * and hands the result to a reply builder along with the request's pictures. `proposalOfActive` is
 * shared with the web pages, which feed it the query instead of a posted body.
 */
import type { FastifyInstance } from 'fastify';
import { requestedChoices } from '../../proposals/choices.ts';
import { combinedProposals } from '../../proposals/combined.ts';
import { writeProposal, type Proposal } from '../../proposals/proposal.ts';
import type { Subject } from '../../proposals/subject.ts';
import type { Site } from '../../site.ts';
import type { Fields } from '../../store/table.ts';
import {
  activeBid,
  activeCombinedBid,
  combinedFolder,
  proposalFolders,
  type ActiveBid,
} from './activeBid.ts';
import { combinedReply } from './combinedReply.ts';
import { picturesFor } from './highlightPages.ts';
import { previewReply } from './previewReply.ts';

/** The proposal of the session's active bid with what a request chooses; the rest is as it was saved. */
export function proposalOfActive(site: Site, { user, trade, bidId }: ActiveBid, asked: Fields): Proposal {
  // Passed on as a function because the choices depend on the bid, which `writeProposal` supplies
  // in the subject.
  const choices = ({ bid }: Subject) => requestedChoices(trade.moduleName, bid, asked);
  const records = site.recordsFor(user);
  return site.own.together(() => writeProposal(records, user, { trade, bidId, choices }));
}

/** What the app's own previews are filled with. */
export function previewPages(app: FastifyInstance, site: Site) {
  for (const folder of proposalFolders) {
    app.post(`${folder}/getPreviewHTMLFromAngular.php`, (request, reply) => {
      // A request without a body counts as one that names no fields.
      const proposal = proposalOfActive(
        site,
        activeBid(site, request, reply),
        (request.body ?? {}) as Fields,
      );
      return previewReply(proposal, { pictures: picturesFor(request) });
    });
  }

  app.post(combinedFolder, (request, reply) => {
    const { user, combinedBidId } = activeCombinedBid(site, request, reply);
    const records = site.recordsFor(user);
    // No fields of the request go in here, unlike for a single bid.
    const members = site.own.together(() => combinedProposals(records, user, combinedBidId));
    return combinedReply(members, { pictures: picturesFor(request) });
  });
}
