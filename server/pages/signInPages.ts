import type { FastifyInstance } from 'fastify';
import { ServerSession } from '../session/serverSession.ts';
import { checkPassword, userRecord } from '../session/signedIn.ts';
import type { Site } from '../site.ts';

type Form = Record<string, string | undefined>;

export function signInPages(app: FastifyInstance, site: Site) {
  app.post('/member/authenticate.php', async (request, reply) => {
    const form = request.body as Form;
    if (form['logout']) return new ServerSession(site, request, reply).end();
    const { username = '', password = '' } = form;
    const user = await checkPassword(site, username, password);
    if (!user) return false;
    if (form['login']) new ServerSession(site, request, reply).signIn(user);
    // The app keeps the password that comes back, so it gets what was typed: the server itself has only a hash.
    return form['saveCredentials'] ? { ...userRecord(site, user), password } : true;
  });

  app.post('/member/login.php', async (request, reply) => {
    const { username = '', password = '' } = request.body as Form;
    const user = await checkPassword(site, username, password);
    if (user) new ServerSession(site, request, reply).signIn(user);
    return Boolean(user);
  });
}
