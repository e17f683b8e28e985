/*
 * Adds hooks and routes through which tests order faults, change the site's state and read what
 * arrived. The first hook records a request and picks at most one fault for it; faults that answer
 * at once stop there, before the handler stores anything. The others are remembered by request and
 * applied in the second hook, when the reply is ready. The routes under /_test/ work on the same
 * lists.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { Readable } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import { restoreDemo } from '../demo/index.ts';
import type { Site } from '../site.ts';
import { userAccess } from '../tables/account/tables.ts';
import { signIn } from '../tables/site/tables.ts';
import type { Arrival, Fault } from './switches.ts';

interface ActiveFault extends Fault {
  /**
   * Matching requests so far, including those that came before or after the fault's range.
   */
  calls: number;
}

/** Lets tests make the server misbehave, and see what reached it. */
export function testSwitches(app: FastifyInstance, site: Site) {
  let faults: ActiveFault[] = [];
  let arrivals: Arrival[] = [];
  const chosen = new WeakMap<FastifyRequest, Fault>();

  app.addHook('preHandler', async (request, reply) => {
    // The tests' own orders are neither recorded nor disturbed, so a reset still gets through when
    // a fault matches widely.
    if (/^\/(_test|Mobile)\//.test(request.url)) return;
    arrivals.push({ method: request.method, url: request.url, body: withoutSecrets(request.body) });
    // The search stops at the first fault that is due, so faults added after it don't count this
    // call.
    const fault = faults.filter((candidate) => concerns(candidate, request)).find(isDue);
    if (!fault) return;
    // The choice is kept because isDue counts as it answers; asking again in the later hook would
    // use up another call.
    chosen.set(request, fault);
    if (fault.delay) await wait(fault.delay);
    if (fault.effect === 'fail')
      return reply.code(fault.status ?? 500).send({ message: fault.message ?? 'Told to fail' });
    if (fault.effect === 'html') return reply.type('text/html').send('<h1>Sign in to this Wi-Fi</h1>');
    if (fault.effect === 'nothing') return reply.send('');
  });

  // The effects below come after the handler: what was sent is stored, and only the reply suffers.
  app.addHook('onSend', async (request, reply, payload) => {
    const effect = chosen.get(request)?.effect;
    if (effect === 'hang') return new Promise(() => {});
    if (effect === 'cut') return cut(reply, String(payload));
    // Takes out just the first id: {"id":7,"name":"A"} becomes {"name":"A"}. A field such as
    // "userid" stays, since the quote must stand right before id.
    if (effect === 'noId') return String(payload).replace(/"id":("[^"]*"|\d+),?/, '');
    return payload;
  });

  const switches: Record<string, (body: never) => unknown> = {
    fault: (fault: Fault) => faults.push({ ...fault, calls: 0 }),
    maintenance: ({ isOn }: { isOn: boolean }) => (site.maintenance = isOn),
    tokenLife: ({ seconds }: { seconds: number }) => (site.tokens.life = seconds),
    removeUser: ({ username }: { username: string }) => {
      const { account, accessId } = site.own.first(signIn, { username })!;
      site.records(String(account)).save(userAccess, accessId, { isActive: '0' });
    },
    restoreDemo: () => restoreDemo(site),
    reset: () => {
      faults = [];
      arrivals = [];
      site.maintenance = false;
      site.tokens.life = site.tokenLife;
      // Emptied in place, so the outbox keeps the same array.
      site.outbox.sent.length = 0;
    },
  };
  for (const [name, turn] of Object.entries(switches)) {
    app.post(`/_test/${name}`, async (request) => {
      // Waited for, so a test that gets its reply finds the change already made.
      await turn(request.body as never);
      return { done: true };
    });
  }
  // Read at each request, because a reset puts a new array in place of the old one.
  app.get('/_test/arrivals', () => arrivals);
  app.get('/_test/outbox', () => site.outbox.sent);
}

function concerns({ address, bodyHas }: Fault, { url, body }: FastifyRequest) {
  // A request without a body never matches a fault that has bodyHas.
  return (
    url.toLowerCase().includes(address.toLowerCase()) && (!bodyHas || JSON.stringify(body)?.includes(bodyHas))
  );
}

function isDue(fault: ActiveFault) {
  fault.calls += 1;
  const first = fault.from ?? 1;
  // With from 2 and times 1, the count must be at least 2 and below 3: only the second call
  // suffers.
  return fault.calls >= first && fault.calls < first + (fault.times ?? Infinity);
}

/**
 * Ends the connection after the first bytes. Cut before them, a browser would quietly send the request again
 * on a new connection, and the test would blame the app for it.
 */
function cut(reply: FastifyReply, payload: string) {
  // Announces the full length though two characters follow, so the client can tell that the reply
  // is incomplete.
  void reply.header('content-length', Buffer.byteLength(payload));
  return Readable.from(
    (async function* () {
      yield payload.slice(0, 2);
      await wait(50);
      throw new Error('Told to lose the reply');
    })(),
  );
}

/** Tests print what arrived, so what must not be logged is not kept either. */
function withoutSecrets(body: unknown): unknown {
  // Works on a copy, so the handler still gets the password. Names that contain password or token
  // are dropped, but code only as the whole name.
  const text = JSON.stringify(body, (name, value: unknown) =>
    /password|token|^code$/i.test(name) ? undefined : value,
  );
  return text && JSON.parse(text);
}
