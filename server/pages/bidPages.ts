import type { FastifyInstance } from 'fastify';
import { Refusal } from '../refusal.ts';
import type { UserRecords } from '../rights/userRecords.ts';
import { ServerSession } from '../session/serverSession.ts';
import { notSignedIn, requireUser, userOfToken } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Fields } from '../store/table.ts';
import { makeBid } from '../tables/bids/createRequest.ts';
import { bidsOf, combinedBid, combinedMember } from '../tables/bids/tables.ts';
import { tradeNamed } from '../tables/bids/trades.ts';

export function bidPages(app: FastifyInstance, site: Site) {
  app.post('/modules/createFromAngular.php', (request, reply) => {
    const body = request.body as Fields;
    const user = userOfToken(site, body['token']);
    // Not 403: the app shows its failure dialog first, and logs out on reading these words.
    if (!user) return reply.code(401).type('text/plain').send('session lost');
    const { id } = site.own.together(() => makeBid(site.recordsFor(user), user, body));
    return { id };
  });

  // The stand-in caches nothing.
  app.post('/modules/invalidateCacheFromAngular.php', ({ body }) =>
    Boolean(requireUser(site, (body as Fields)['token'])),
  );

  const findBid = (records: UserRecords, moduleName: unknown, id: unknown) => {
    const trade = tradeNamed(moduleName);
    const bid = trade && records.get(bidsOf[trade.moduleName], id);
    return bid && { moduleName, reportId: bid['id'] };
  };

  activation('setActiveReport', 'activeReport', (records, { moduleName, reportId }) =>
    findBid(records, moduleName, reportId),
  );

  activation(
    'setActiveCombinedReport',
    'activeCombinedBid',
    (records, { combinedBidId }) => records.get(combinedBid, combinedBidId)?.['id'],
  );

  // The app gives the id of the member's row in the combined bid, not that of its bid.
  activation('goToReportFromCombined', 'activeReport', (records, { goToBidId }) => {
    const member = records.get(combinedMember, goToBidId);
    return findBid(records, member?.['module'], member?.['reportId']);
  });

  /** A page that notes in the session which bid the site's other pages work on, if the user may open it. */
  function activation(page: string, key: string, find: (records: UserRecords, body: Fields) => unknown) {
    app.post(`/modules/${page}.php`, (request, reply) => {
      const session = new ServerSession(site, request, reply);
      const user = session.visitor();
      if (!user) throw notSignedIn();
      const active = find(site.recordsFor(user), request.body as Fields);
      if (!active) throw new Refusal(404, 'There is no such bid');
      session.change((all) => (all[key] = active));
      return true;
    });
  }
}
