import compress from '@fastify/compress';
import files from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { resolve } from 'node:path';
import { constants } from 'node:zlib';

/** The built web app under /Mobile/, and the sign-up under /SignUp/. */
export async function appFiles(app: FastifyInstance, { appDir = 'dist/app', signUpDir = 'dist/signUp' }) {
  app.get('/', (_request, reply) => reply.redirect('/Mobile/'));
  await serve(app, '/Mobile', appDir);
  await serve(app, '/SignUp', signUpDir);
}

/** The folder needn't be there yet: with `npm run dev` the server is up before the first build. */
async function serve(app: FastifyInstance, address: string, folder: string) {
  app.get(address, (_request, reply) => reply.redirect(`${address}/`));
  await app.register(async (scope) => {
    await scope.register(compress, { brotliOptions: { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } } });
    await scope.register(files, {
      root: resolve(folder),
      prefix: `${address}/`,
      cacheControl: false,
      setHeaders: (reply, path) => {
        const isHashed = /-[A-Z0-9]{8}\.\w+$/.test(path);
        reply.header('cache-control', isHashed ? 'public, max-age=31536000, immutable' : 'no-cache');
      },
    });
  });
}
