/*
 * Puts the server together: it makes a site, fills it with demo records, and builds a Fastify app
 * around it. The pages are then called with that app and that site, which is how they come to
 * share one set of records. Answers pass through two hooks on their way out, which rewrite dates
 * and ids, so the pages can answer with values as the records keep them. Nothing listens yet when
 * the app is returned.
 */
import cookies from '@fastify/cookie';
import cors from '@fastify/cors';
import fastify, { type FastifyInstance } from 'fastify';
import { apiRoutes } from './api/routes.ts';
import { writeDates } from './api/writtenDates.ts';
import { writeIds } from './api/writtenIds.ts';
import { bodyParsers } from './bodyParsers.ts';
import { fillWithDemo } from './demo/index.ts';
import { appFiles } from './pages/appFiles.ts';
import { bidPages } from './pages/bidPages.ts';
import { drawings } from './pages/drawings.ts';
import { imagePages } from './pages/imagePages.ts';
import { attachmentPages } from './pages/mail/attachmentPages.ts';
import { mailPage } from './pages/mail/mailPage.ts';
import { proposalPages } from './pages/mail/proposalPages.ts';
import { ticketPrintPages } from './pages/mail/ticketPrintPages.ts';
import { maintenance } from './pages/maintenance.ts';
import { highlightPages } from './pages/proposals/highlightPages.ts';
import { optionsPages } from './pages/proposals/optionsPage.ts';
import { previewPages } from './pages/proposals/previewPages.ts';
import { taskPages } from './pages/proposals/taskPages.ts';
import { publicPages } from './pages/publicPages.ts';
import { recoveryPage } from './pages/recoveryPage.ts';
import { reviewPages } from './pages/review/reviewPages.ts';
import { schedulerPage } from './pages/schedulerPage.ts';
import { sessionPages } from './pages/sessionPages.ts';
import { signInPages } from './pages/signInPages.ts';
import { signUpPages } from './pages/signUpPages.ts';
import { sitePage } from './pages/sitePage.ts';
import { smallPages } from './pages/smallPages.ts';
import { mapRoutes } from './secondary/maps.ts';
import { placesRoutes } from './secondary/places.ts';
import { secondaryRoutes } from './secondary/routes.ts';
import { Site, type SiteOptions } from './site.ts';
import { testSwitches } from './testing/faults.ts';

export interface ServerOptions extends SiteOptions {
  /** Where the built web app lies, and the built sign-up. */
  appDir?: string;
  signUpDir?: string;
  /** Whether their files are sent compressed; yes unless given. Browser tests save the CPU time. */
  compress?: boolean;
  /**
   * Adds the switches of `testing/faults.ts` to the app. Left out, they are not there at all.
   */
  testSwitches?: boolean;
}

/** Where the packaged app runs from on a phone. */
const appOrigins = ['capacitor://localhost', 'http://localhost', 'https://localhost'];

/**
 * Called in this order and not awaited, so a page has to register its routes before it returns.
 */
const pages = [
  maintenance,
  apiRoutes,
  sessionPages,
  signInPages,
  recoveryPage,
  signUpPages,
  publicPages,
  imagePages,
  reviewPages,
  drawings,
  schedulerPage,
  bidPages,
  smallPages,
  mailPage,
  attachmentPages,
  ticketPrintPages,
  proposalPages,
  highlightPages,
  previewPages,
  optionsPages,
  taskPages,
  secondaryRoutes,
  mapRoutes,
  placesRoutes,
  sitePage,
];

/** A whole server, ready to `listen`. */
export async function createServer(options: ServerOptions): Promise<FastifyInstance> {
  // Each server gets a site of its own, and the demo records are complete before any route exists.
  const site = new Site(options);
  await fillWithDemo(site);
  // Fastify's own limit is 1 MiB, which a few photos as base64 would pass; this one is 52,428,800
  // bytes. Closing also ends connections that are kept alive, so that it needn't wait for idle
  // clients.
  const app = fastify({
    // Pictures and reports travel inside JSON.
    bodyLimit: 50 * 1024 * 1024,
    forceCloseConnections: true,
  });
  app.addHook('onClose', () => void site.database.close());
  // An error that carries a status, such as the 400 for a body that is not JSON, is answered with
  // it and not logged. One without counts as 500 and is printed too. Clients find the text under
  // `message` in both cases.
  app.setErrorHandler((error: Error & { statusCode?: number }, _request, reply) => {
    const { statusCode = 500, message } = error;
    if (statusCode >= 500) console.error(error);
    return reply.code(statusCode).send({ message });
  });
  await app.register(cookies);
  // The packaged app calls from another origin and needs its cookies sent along, which browsers
  // allow only for origins named one by one. They also ask before a DELETE, and would block it if
  // it weren't listed.
  await app.register(cors, { origin: appOrigins, credentials: true, methods: ['GET', 'POST', 'DELETE'] });
  bodyParsers(app);
  // The hooks run in the order they are added, each on the text that the one before it returned.
  // Together they turn "2026-12-28T17:00:00.000Z" into "2026/12/28 17:00:00" and "id":"12" into
  // "id":12.
  app.addHook('onSend', writeDates);
  app.addHook('onSend', writeIds);
  if (options.testSwitches) testSwitches(app, site);
  for (const page of pages) page(app, site);
  await appFiles(app, options);
  return app;
}
