import type { FastifyInstance, FastifyRequest } from 'fastify';
import { Refusal } from '../refusal.ts';
import { requireUser, userOfToken } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Fields, Row, Table } from '../store/table.ts';
import { apiActions } from '../tables/actions.ts';
import { apiTables } from '../tables/index.ts';
import { lookUp } from './actions.ts';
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

  const create = (request: ApiRequest) => {
    const { table, call } = open(site, request);
    if (table.readOnly) throw new Refusal(405, `${table.database}/${table.name} can only be read`);
    if (!table.isChangeable(call, table.empty)) throw new Refusal(403, `You may not add a ${table.name}`);
    return once(request, call, () => call.records.create(table, call.body));
  };
  app.post('/api/:database/:table', create);
  app.post('/api/:database/:table/', create);

  app.post('/api/:database/:table/:part', (request: ApiRequest) => {
    const { table, call } = open(site, request);
    const { part } = request.params;
    if (!/^\d+$/.test(part)) return once(request, call, () => runAction(table, part, call));
    if (!changeable(table, part, call)) throw new Refusal(404, `There is no ${table.name} ${part}`);
    return once(request, call, () => call.records.save(table, part, call.body));
  });

  // A record that is gone is no failure: the answer is one without an id.
  app.get('/api/:database/:table/:part', (request: ApiRequest) => {
    const { table, call } = open(site, request);
    return { data: visible(table, request.params.part, call) ?? {} };
  });

  // Deleting twice is no failure either, since the first reply may have been lost.
  app.delete('/api/:database/:table/:part', (request: ApiRequest) => {
    const { table, call } = open(site, request);
    const row = changeable(table, request.params.part, call);
    if (row) call.records.remove(table, { id: row['id'] });
    return { data: null };
  });
}

function runAction(table: Table, name: string, call: Call): unknown {
  const own = apiActions.find((each) => each.table === table && Object.hasOwn(each.actions, name));
  return own ? own.actions[name](call) : lookUp(table, name, call);
}

function once(request: ApiRequest, { site, user }: Call, change: () => unknown) {
  return { data: site.changes.once(user.accessId, request.headers['idempotency-key'], change) ?? null };
}

function open(site: Site, request: ApiRequest): { table: Table; call: Call } {
  const { database, table: name, part } = request.params;
  const user = requireUser(site, request);
  // A removed user may still ask whether they are one.
  if (!user.isActive && part !== 'checkIsUser') throw new Refusal(403, 'This user has been removed');
  const table = tables.get(keyOf(database, name));
  if (!table) throw new Refusal(404, `There is no table ${database}/${name}`);
  const body = (request.body ?? {}) as Fields;
  return { table, call: { body, user, site, records: site.records(user.account) } };
}

function visible(table: Table, id: string, call: Call): Row | undefined {
  const row = call.records.get(table, id);
  return row && table.isVisible(call, row) ? row : undefined;
}

function changeable(table: Table, id: string, call: Call): Row | undefined {
  const row = visible(table, id, call);
  if (table.readOnly) throw new Refusal(405, `${table.database}/${table.name} can only be read`);
  if (row && !table.isChangeable(call, row)) throw new Refusal(403, `You may not change this ${table.name}`);
  return row;
}

function keyOf(database: string, table: string) {
  return `${database}/${table}`.toLowerCase();
}
