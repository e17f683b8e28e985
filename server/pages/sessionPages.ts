import type { FastifyInstance } from 'fastify';
import { ServerSession } from '../session/serverSession.ts';
import type { Site } from '../site.ts';
import type { Fields } from '../store/table.ts';

interface SessionRequest {
  type?: 'ping' | 'set' | 'modify' | 'unset' | 'resetUser';
  key?: string;
  value?: unknown;
  data?: Fields;
}

export function sessionPages(app: FastifyInstance, site: Site) {
  app.get('/session.php', (request, reply) => new ServerSession(site, request, reply).data);

  app.post('/session.php', (request, reply) => {
    const session = new ServerSession(site, request, reply);
    const { type, key = '', value = null, data } = request.body as SessionRequest;
    if (type === 'set') session.change((all) => Object.assign(all, data));
    else if (type === 'modify') session.change((all) => (all[key] = value));
    else if (type === 'unset') session.change((all) => delete all[key]);
    else if (!type) return reply.type('application/json').send(JSON.stringify(session.data[key] ?? null));
    return { done: true };
  });

  app.post('/deepModifySession.php', (request, reply) => {
    const { keys, value } = request.body as { keys: string[]; value: unknown };
    new ServerSession(site, request, reply).change((all) => setDeep(all, keys, value));
    return { done: true };
  });

  // The session reads its user anew at every request, so there is nothing to bring up to date.
  for (const page of ['/updateEmployeeSession.php', '/updateUserSession.php']) {
    app.post(page, () => ({ done: true }));
  }

  app.post('/referer.php', (request, reply) => {
    const { ref } = request.body as { ref: string };
    const session = new ServerSession(site, request, reply);
    // Called just before a page that opens without the app's token.
    session.visitor();
    session.change((all) => (all['referer'] = ref));
    return { done: true };
  });
}

function setDeep(data: Fields, [key, ...inner]: string[], value: unknown) {
  if (!inner.length) {
    data[key] = value;
    return;
  }
  // Only own members are entered, so that "__proto__" is a key like any other.
  const next = Object.hasOwn(data, key) && typeof data[key] === 'object' ? { ...data[key] } : {};
  setDeep(next, inner, value);
  data[key] = next;
}
