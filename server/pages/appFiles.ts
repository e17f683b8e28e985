import compress from '@fastify/compress';
import files from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { constants } from 'node:zlib';

/** The built web app under /Mobile/. */
export async function appFiles(app: FastifyInstance, appDir: string) {
  app.get('/', (_request, reply) => reply.redirect('/Mobile/'));
  app.get('/Mobile', (_request, reply) => reply.redirect('/Mobile/'));
  if (!existsSync(appDir)) return;
  await app.register(async (scope) => {
    await scope.register(compress, { brotliOptions: { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } } });
    await scope.register(files, {
      root: resolve(appDir),
      prefix: '/Mobile/',
      cacheControl: false,
      setHeaders: (reply, path) => {
        const isHashed = /-[A-Z0-9]{8}\.\w+$/.test(path);
        reply.header('cache-control', isHashed ? 'public, max-age=31536000, immutable' : 'no-cache');
      },
    });
  });
}
