import type { FastifyInstance, FastifyRequest } from 'fastify';
import { Refusal } from '../refusal.ts';
import { isStillUser, requireUser, tokenOf } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Fields, Table } from '../store/table.ts';
import { sameId } from '../store/values.ts';
import { apiActions } from '../tables/actions.ts';
import { refuseLinked } from '../tables/customers/links.ts';
import { apiTables } from '../tables/index.ts';
import { CountedRows, lookUp } from './actions.ts';
import { addressKey } from './aliases.ts';
import type { Call } from './call.ts';
import { answersData, answersRecord } from './replies.ts';

interface Address {
  database: string;
  table: string;
  /** A record's id, or the name of an action. */
  part: string;
}
type ApiRequest = FastifyRequest<{ Params: Address }>;

const tables = new Map(apiTables.map((table) => [addressKey(table.database, table.name), table]));

const actionKey = (table: Table, name: string) => `${table.sqlName}/${name.toLowerCase()}`;

const actions = new Map(
  apiActions.flatMap(({ table, actions }) =>
    Object.entries(actions).map(([name, action]) => [actionKey(table, name), action]),
  ),
);

export function apiRoutes(app: FastifyInstance, site: Site) {
  app.post('/api/refreshJWT', ({ body }) => ({
    data: site.tokens.make(requireUser(site, (body as Fields)['token'])),
  }));

  // The one question that a removed user may still ask.
  app.post('/api/Janitorial/Users/checkIsUser', (request) => {
    const flag = isStillUser(site, tokenOf(request)) ? '1' : '0';
    return { data: { isUser: flag, accountSwitch: flag } };
  });

  const create = (request: ApiRequest) =>
    answer(site, request, (table, { records, body }) => {
      // Another record may have it already.
      if (body['id']) throw new Refusal(400, `A new ${table.name} has no id yet`);
      const made = records.create(writable(table), body);
      return answersRecord(table) ? made : undefined;
    });
  app.post('/api/:database/:table', create);
  app.post('/api/:database/:table/', create);

  app.post('/api/:database/:table/:part', (request: ApiRequest) =>
    answer(site, request, (table, call) => {
      const { part } = request.params;
      if (!/^\d+$/.test(part)) return runAction(table, part, call);
      const saved = call.records.save(writable(table), part, savedFields(table, part, call.body));
      return answersRecord(table) ? saved : undefined;
    }),
  );

  // A record that is gone is no failure: the answer is one without an id.
  app.get('/api/:database/:table/:part', (request: ApiRequest) =>
    answer(site, request, (table, { records }) => records.get(table, request.params.part) ?? {}),
  );

  app.delete('/api/:database/:table/:part', (request: ApiRequest) =>
    answer(site, request, (table, { records }) => {
      const { part } = request.params;
      records.remove(writable(table), part);
      // Only now, since a user without the right has to hear that; what is refused is undone.
      refuseLinked(records, table, part);
    }),
  );
}

/** Does the work for the token's user: in one transaction, and once for each `Idempotency-Key`. */
function answer(site: Site, request: ApiRequest, work: (table: Table, call: Call) => unknown) {
  const user = requireUser(site, tokenOf(request));
  const { database, table: name } = request.params;
  const table = tables.get(addressKey(database, name));
  if (!table) throw new Refusal(404, `There is no table ${database}/${name}`);
  const body = (request.body ?? {}) as Fields;
  const call = { body, user, records: site.recordsFor(user), outbox: site.outbox, devices: site.devices };
  const key = request.headers['idempotency-key'];
  const data = site.changes.once(user.accessId, key, () => work(table, call)) ?? null;
  return data instanceof CountedRows ? { data: data.rows, count: data.rows.length } : { data };
}

function runAction(table: Table, name: string, call: Call): unknown {
  const own = actions.get(actionKey(table, name));
  const data = own ? own(call) : lookUp(table, name, call);
  return answersData(name) ? data : undefined;
}

/** A save is a partial one only if its body names the record too. Any other stores what it lacks as empty. */
function savedFields(table: Table, id: string, body: Fields): Fields {
  return sameId(id, body[table.key]) ? body : { ...table.empty, ...body };
}

function writable(table: Table): Table {
  if (table.actionsOnly)
    throw new Refusal(405, `${table.database}/${table.name} changes only by its actions`);
  return table;
}
