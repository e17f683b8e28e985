import cookies from '@fastify/cookie';
import cors from '@fastify/cors';
import fastify, { type FastifyInstance } from 'fastify';
import { apiRoutes } from './api/routes.ts';
import { bodyParsers } from './bodyParsers.ts';
import { fillWithDemo } from './demo/index.ts';
import { appFiles } from './pages/appFiles.ts';
import { maintenance } from './pages/maintenance.ts';
import { sessionPages } from './pages/sessionPages.ts';
import { signInPages } from './pages/signInPages.ts';
import { Site, type SiteOptions } from './site.ts';

export interface ServerOptions extends SiteOptions {
  /** Where the built web app lies. */
  appDir?: string;
  /** That many customers more than the demo company has, to see how fast the app is. */
  manyRows?: number;
}

/** Pages that the packaged app runs from on a phone. */
const appOrigins = ['capacitor://localhost', 'http://localhost', 'https://localhost'];

/** A whole server, ready to `listen`. */
export async function createServer(options: ServerOptions): Promise<FastifyInstance> {
  const site = new Site(options);
  await fillWithDemo(site, options.manyRows);
  const app = fastify({
    routerOptions: { ignoreTrailingSlash: true },
    bodyLimit: 50 * 1024 * 1024,
    forceCloseConnections: true,
  });
  app.addHook('onClose', () => void site.database.close());
  app.setErrorHandler((error: Error & { statusCode?: number }, _request, reply) => {
    const { statusCode = 500, message } = error;
    if (statusCode >= 500) console.error(error);
    return reply.code(statusCode).send({ message });
  });
  await app.register(cookies);
  await app.register(cors, { origin: appOrigins, credentials: true, methods: ['GET', 'POST', 'DELETE'] });
  maintenance(app, site);
  bodyParsers(app);
  apiRoutes(app, site);
  sessionPages(app, site);
  signInPages(app, site);
  await appFiles(app, options.appDir ?? 'dist/app');
  return app;
}
