import type { FastifyInstance } from 'fastify';
import type { Site } from '../site.ts';

/** The app knows a maintenance reply by this text, which its own settings repeat. */
export const maintenanceMarker = 'svMaintenanceOn20261';

export const maintenancePage = `<!doctype html><title>Maintenance</title>
<h1>We will be right back</h1><p>The service is being improved.</p><!-- ${maintenanceMarker} -->`;

/** During maintenance every address answers the page, with status 200, but for the app and the notice itself. */
export function maintenance(app: FastifyInstance, site: Site) {
  app.addHook('onRequest', async ({ url }, reply) => {
    const isOpen = /^\/(Mobile\/|maintenance\.txt|_test\/)/.test(url);
    if (site.maintenance && !isOpen) return reply.type('text/html').send(maintenancePage);
  });

  app.get('/maintenance.html', (_request, reply) => reply.type('text/html').send(maintenancePage));

  // The app reads lines 5 to 7, each between its first and its second colon.
  app.get('/maintenance.txt', (_request, reply) =>
    reply.type('text/plain').send(`Notice for the app's login screen
1 in "active" shows the two messages and stops signing in.
The app reads the lines below by their place.

active:${site.maintenance ? 1 : 0}
message1:We are improving the service.
message2:Please try again in a few minutes.
`),
  );
}
