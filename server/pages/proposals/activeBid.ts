import type { FastifyReply, FastifyRequest } from 'fastify';
import { Refusal } from '../../refusal.ts';
import { ServerSession } from '../../session/serverSession.ts';
import { notSignedIn, type SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Fields } from '../../store/table.ts';
import { combinedBid } from '../../tables/bids/tables.ts';
import { tradeNamed, type Trade } from '../../tables/bids/trades.ts';

/** Who asks, for pages that the app calls and opens without a token. */
export function visitor(site: Site, request: FastifyRequest, reply: FastifyReply) {
  const session = new ServerSession(site, request, reply);
  const user = session.visitor();
  if (!user) throw notSignedIn();
  return { user, session: session.data };
}

export interface ActiveBid {
  user: SignedIn;
  trade: Trade;
  bidId: unknown;
}

/** The bid that the session works on, for a page of the trade whose `navName` is in its address. */
export function activeBid(site: Site, request: FastifyRequest, reply: FastifyReply): ActiveBid {
  const { user, session } = visitor(site, request, reply);
  const { moduleName, reportId } = Object(session['activeReport']) as Fields;
  const trade = tradeNamed(moduleName);
  const { module } = request.params as { module?: string };
  if (!trade || trade !== tradeNamed(module ?? 'disinfect')) throw new Refusal(404, 'Open a bid first');
  return { user, trade, bidId: reportId };
}

/** The two folders of a trade's proposal pages; disinfecting bids have one of their own. */
export const proposalFolders = ['/modules/:module/proposalReports', '/modules/disinfect/proposal'];

export const combinedFolder = '/modules/combinedBid/';

/** The combined bid that the address names, or else the one whose editor was opened last. */
export function activeCombinedBid(site: Site, request: FastifyRequest, reply: FastifyReply) {
  const { user, session } = visitor(site, request, reply);
  const { combinedBidId } = Object(request.query) as Fields;
  const id = combinedBidId ?? session['activeCombinedBid'] ?? session['activeCombinedBidId'];
  const combined = site.recordsFor(user).get(combinedBid, id);
  if (!combined) throw new Refusal(404, 'Open a combined bid first');
  return { user, combined, combinedBidId: combined['id'] };
}
