import type { FastifyInstance, FastifyRequest } from 'fastify';
import { Refusal } from '../refusal.ts';
import { requireUser, userOfToken } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import { withoutAccount, type Fields, type Table } from '../store/table.ts';
import { apiTables } from '../tables/index.ts';
import type { Call } from './call.ts';

interface Address {
  database: string;
  table: string;
  /** A record's id, or the name of an action. */
  part: string;
}
type ApiRequest = FastifyRequest<{ Params: Address }>;

const tables = new Map(apiTables.map((table) => [keyOf(table.database, table.name), table]));

export function apiRoutes(app: FastifyInstance, site: Site) {
  app.post('/api/refreshJWT', ({ body }) => {
    const user = userOfToken(site, (body as Fields)['token']);
    if (!user?.isActive) throw new Refusal(401, 'This token has run out');
    return { data: site.tokens.make(user) };
  });

  app.post('/api/:database/:table', (request: ApiRequest) => {
    const { table, call } = open(site, request);
    return { data: call.records.create(writable(table), call.body) };
  });

  app.post('/api/:database/:table/:part', async (request: ApiRequest) => {
    const { table, call } = open(site, request);
    const { part } = request.params;
    if (!/^\d+$/.test(part)) return { data: (await runAction(table, part, call)) ?? null };
    return { data: call.records.save(writable(table), part, call.body) ?? missing(table, part) };
  });

  app.get('/api/:database/:table/:part', (request: ApiRequest) => {
    const { table, call } = open(site, request);
    const { part } = request.params;
    return { data: call.records.get(table, part) ?? missing(table, part) };
  });

  app.delete('/api/:database/:table/:part', (request: ApiRequest) => {
    const { table, call } = open(site, request);
    const { part } = request.params;
    return { data: call.records.remove(writable(table), { id: part }) || missing(table, part) };
  });
}

function open(site: Site, request: ApiRequest): { table: Table; call: Call } {
  const { database, table: name } = request.params;
  const user = requireUser(site, request);
  const table = tables.get(keyOf(database, name));
  if (!table) throw new Refusal(404, `There is no table ${database}/${name}`);
  const body = (request.body ?? {}) as Fields;
  return { table, call: { body, user, site, records: site.records(user.account) } };
}

function runAction(table: Table, name: string, call: Call): unknown {
  if (Object.hasOwn(table.actions, name)) return table.actions[name](call);
  const { sortParam, ...where } = withoutAccount(call.body);
  const sort = sortParam ? String(sortParam) : undefined;
  // A plain look-up by the fields in the body needs no code of its own.
  if (name === 'viewList' || name.startsWith('get')) return call.records.find(table, where, { sort });
  throw new Refusal(404, `${table.database}/${table.name} has no action "${name}"`);
}

function writable(table: Table): Table {
  if (table.readOnly) throw new Refusal(405, `${table.database}/${table.name} can only be read`);
  return table;
}

function missing(table: Table, id: string): never {
  throw new Refusal(404, `${table.database}/${table.name} has no record ${id}`);
}

function keyOf(database: string, table: string) {
  return `${database}/${table}`.toLowerCase();
}
