import type { FastifyInstance } from 'fastify';
import { appendFile, mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { Refusal } from '../refusal.ts';
import { ServerSession } from '../session/serverSession.ts';
import { notSignedIn, requireUser, tokenOf, userOfToken } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import { bidsOf } from '../tables/bids/tables.ts';
import { tradeNamed } from '../tables/bids/trades.ts';

const logs = ['gpsTracking.log', 'offlineMode.log'];

export function smallPages(app: FastifyInstance, site: Site) {
  app.post('/modules/setActiveReport.php', (request, reply) => {
    const { moduleName, reportId } = request.body as { moduleName: string; reportId: string };
    const session = new ServerSession(site, request, reply);
    const user = userOfToken(site, tokenOf(request)) ?? session.user;
    if (!user) throw notSignedIn();
    const bids = bidsOf[tradeNamed(moduleName)?.moduleName ?? ''];
    const bid = bids && site.recordsFor(user).get(bids, reportId);
    if (!bid) throw new Refusal(404, 'There is no such bid');
    session.change((all) => (all['activeReport'] = { moduleName, reportId: bid['id'] }));
    return true;
  });

  app.post('/Utils/writeToLog.php', async (request) => {
    const { token, fileName, message } = request.body as Record<string, string>;
    const user = requireUser(site, token);
    if (!logs.includes(fileName)) throw new Refusal(400, `There is no log "${fileName}"`);
    const folder = join(site.dataDir, 'logs');
    await mkdir(folder, { recursive: true });
    // One message, one line, whatever it holds.
    const line = `${new Date().toISOString()} user ${user.accessId}: ${String(message).trim().replace(/\s+/g, ' ')}\n`;
    await appendFile(join(folder, fileName), line);
    return true;
  });
}
