import compression from '@fastify/compress';
import files from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { resolve } from 'node:path';
import { constants } from 'node:zlib';

/** The built web app under /Mobile/, and the sign-up under /SignUp/. */
export async function appFiles(
  app: FastifyInstance,
  { appDir = 'dist/app', signUpDir = 'dist/signUp', compress = true },
) {
  app.get('/', (_request, reply) => reply.redirect('/Mobile/'));
  await app.register(async (scope) => {
    const brotliOptions = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };
    if (compress) await scope.register(compression, { brotliOptions });
    await serve(scope, '/Mobile', appDir);
    await serve(scope, '/SignUp', signUpDir);
  });
}

/** The folder needn't be there yet: with `npm run dev` the server is up before the first build. */
async function serve(app: FastifyInstance, prefix: string, folder: string) {
  app.get(prefix, (_request, reply) => reply.redirect(`${prefix}/`));
  await app.register(files, {
    root: resolve(folder),
    prefix: `${prefix}/`,
    decorateReply: false,
    cacheControl: false,
    setHeaders: (reply, path) => {
      const isHashed = /-[\w-]{8}\.\w+$/.test(path);
      reply.header('cache-control', isHashed ? 'public, max-age=31536000, immutable' : 'no-cache');
    },
  });
}
