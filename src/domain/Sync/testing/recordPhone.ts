/*
 * Runs the app against a server that keeps what it is sent and fails where a test wants it. A
 * request for a known table or a picture is noted in `addresses`, may meet a `mishap`, and
 * otherwise changes `tables` or `pictures`; the rest goes to the plain fake server. Replies are
 * kept by request key, so a change repeated after a lost reply makes no second row. The caller
 * owns the database and the file map, so a later `startPhone` finds what an earlier one left.
 */
import { HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { DeviceFiles, FileMissingError, type DeviceFolder } from '@/device/deviceFiles';
import type { SqlDatabase } from '@/device/localSql';
import { FakeServer, setSignal, startApp } from '@/offline/testing/fakePhone';
import type { SessionUser } from '@/wiring/sessionUser';
import { api } from '@/wiring/settings';
import { userConst } from '@/wiring/storageKeys';

export type Row = Record<string, unknown>;
/**
 * The app sees status 0 for both 'down' and 'lost reply', but the first fails before the change is
 * made and the second after it. A number is the status to fail with.
 */
type Mishap = 'down' | 'lost reply' | 'Wi-Fi page' | number | undefined | void;

export const user = { userid: '41', userAccessId: '7', firstName: 'Ana', lastName: 'Cruz' } as SessionUser;

/** The tables whose reply to a create doesn't name the new row. */
const namelessRows = ['TicketImage', 'InspectionImage', 'ChecklistImagesToChecklistArea'];

/** Keeps records and their pictures, and recognises a change that comes again. */
export abstract class RecordServer extends FakeServer {
  abstract readonly tables: Record<string, Row[]>;
  /** By record id and name. */
  readonly pictures = new Map<string, unknown>();
  /** What goes wrong with a request such as "POST TicketHistory" or "POST saveImage.php". It may take its time. */
  mishap: (call: string, body: Row) => Mishap | Promise<Mishap> = () => undefined;
  private readonly replies = new Map<string | null, unknown>();
  private lastId = 100;

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { url, method } = request;
    // An address ending in `/api/x/TicketHistory/12` gives the table `TicketHistory` and the rest
    // `12`. One that doesn't match gives an empty table name.
    const path = /\/(?:api\/\w+|images)\/(.*)/.exec(url)?.[1] ?? '';
    const [table, rest] = path.split('/');
    if (!this.reachable || !(table in this.tables || table === 'saveImage.php')) return super.answer(request);
    // A request without a body, such as a deletion, counts as an empty record.
    const body = JSON.parse(String(request.body ?? '{}')) as Row;
    this.addresses.push(`${method} ${path}`);
    const mishap = await this.mishap(`${method} ${path}`, body);
    const fail = (status: number) => new HttpErrorResponse({ status, url, error: '{"message":"No"}' });
    const isOfApi = url.startsWith(api);
    // Arrives as a success with a page in place of JSON, and nothing has been stored.
    if (mishap === 'Wi-Fi page' && isOfApi) return new HttpResponse({ url, body: '<h1>Welcome</h1>' });
    if (mishap === 'down' || typeof mishap === 'number') throw fail(mishap === 'down' ? 0 : mishap);

    const key = isOfApi && this.knowsKeys ? request.headers.get(REQUEST_KEY_HEADER) : null;
    // Without a key this looks up null, which is never stored, so the change is made each time.
    const data = this.replies.get(key) ?? this.run(method, table, rest, body);
    if (data === undefined) throw fail(404);
    // A copy, since `data` may be the row itself, which later changes would alter in the
    // remembered reply too.
    if (key) this.replies.set(key, structuredClone(data));
    if (mishap === 'lost reply') throw fail(0);
    // The site's own pages do their work whatever they answer.
    if (!isOfApi) return new HttpResponse({ url, body: '<b>Notice</b>: Undefined index' });
    return new HttpResponse({ url, body: JSON.stringify({ data }) });
  }

  /** The reply to a named action; undefined for one that it doesn't know. */
  protected abstract act(action: string, table: string, body: Row): unknown;

  protected byId(table: string, id: unknown): Row | null {
    return this.tables[table].find((row) => row['id'] === id) ?? null;
  }

  protected create(table: string, record: Row): Row {
    // The new id comes last, so it wins over one in the record. The first is '101', as text like
    // the ids taken from an address.
    const row = { ...record, id: String(++this.lastId) };
    this.tables[table].push(row);
    return row;
  }

  private run(method: string, table: string, rest: string | undefined, body: Row): unknown {
    // A picture sent again for the same record and name replaces the earlier one.
    if (table === 'saveImage.php')
      return !!this.pictures.set(`${String(body['id'])}/${String(body['imageName'])}`, body['imageData']);
    if (!rest) {
      const row = this.create(table, body);
      return namelessRows.includes(table) ? true : row;
    }
    // Digits mean a record, anything else a named action. An undefined result of either becomes a
    // 404.
    if (!/^\d+$/.test(rest)) return this.act(rest, table, body);
    const row = this.byId(table, rest);
    if (!row) return undefined;
    const rows = this.tables[table];
    // `splice` gives an array, so a deletion answers true. Other methods merge the body into the
    // row and keep the fields it doesn't name.
    return method === 'DELETE' ? !!rows.splice(rows.indexOf(row), 1) : Object.assign(row, body);
  }
}

/** The name alone for files that last. */
const place = ({ area, name }: DeviceFolder, file: string) => (area === 'data' ? file : `${name}/${file}`);

/** Starts the app, with a signal, on this database and these files. */
export function startPhone(
  sql: SqlDatabase,
  server: RecordServer,
  files: Map<string, string>,
  { stepsToLive, providers = [] }: Parameters<typeof startApp>[2] = {},
) {
  const deviceFiles: Partial<DeviceFiles> = {
    makeFolder: async () => undefined,
    removeFolder: async ({ name }) => {
      for (const file of files.keys()) if (file.startsWith(`${name}/`)) files.delete(file);
    },
    list: async () => [],
    // An empty text is still a file: only a name that isn't in the map is rejected.
    readText: async (folder, name) =>
      files.get(place(folder, name)) ?? Promise.reject(new FileMissingError(name)),
    writeText: async (folder, name, text) => void files.set(place(folder, name), text),
    remove: async (folder, name) => void files.delete(place(folder, name)),
  };
  const app = startApp(sql, server, {
    stepsToLive,
    providers: [{ provide: DeviceFiles, useValue: deviceFiles }, ...providers],
  });
  TestBed.inject(LocalStorageService).set(userConst, user);
  setSignal(server, true);
  return app;
}
