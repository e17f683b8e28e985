import { HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { FileMissingError } from '@/device/deviceFiles';
import type { SqlDatabase } from '@/device/localSql';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import { FakeServer, newRun, setSignal, startApp } from '@/offline/testing/fakePhone';
import type { SyncRun } from '@/offline/syncRun';
import type { SessionUser } from '@/wiring/sessionUser';
import { api } from '@/wiring/settings';
import { userConst } from '@/wiring/storageKeys';
import type { ShownTicket } from '../../ticket';
import { newHistoryEntry } from '../../ticketHistory';
import { TicketOfflineDBService, type TicketRef } from '../ticketOfflineDBService';
import { TicketStore } from '../ticketStore';
import { TicketSyncService } from '../ticketSyncService';

type Row = Record<string, unknown>;
type Mishap = 'down' | 'lost reply' | 'Wi-Fi page' | number | undefined | void;

export const user = { userid: '41', userAccessId: '7', firstName: 'Ana', lastName: 'Cruz' } as SessionUser;

export const newTicket = (name: string): ShownTicket => ({
  name,
  ticketNumber: null,
  userId: '41',
  moduleName: null,
  categoryId: '1',
  status: 'Open',
  customerId: '12',
  customerBuildingId: null,
  buildingName: 'Acme',
  description: 'Mop it up',
});

/** Keeps tickets, their entries and their pictures, and recognises a change that comes again. */
export class TicketServer extends FakeServer {
  readonly tables: Record<string, Row[]> = {
    Ticket: [{ ...newTicket('Old'), id: '5', ticketNumber: '1000' }],
    TicketHistory: [{ id: '6', ticketId: '5', type: 'comment', comment: 'Old note', date: 1 }],
    TicketImage: [],
  };
  /** By ticket id and name. */
  readonly pictures = new Map<string, unknown>();
  /** What goes wrong with a request such as "POST TicketHistory" or "POST saveImage.php". It may take its time. */
  mishap: (call: string, body: Row) => Mishap | Promise<Mishap> = () => undefined;
  private readonly replies = new Map<string | null, unknown>();
  private lastId = 100;
  private lastNumber = 1000;

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { url, method } = request;
    const path = /\/(?:api\/Tickets|images)\/(.*)/.exec(url)?.[1];
    if (!this.reachable || !path) return super.answer(request);
    const body = JSON.parse(String(request.body ?? '{}')) as Row;
    this.addresses.push(`${method} ${path}`);
    const mishap = await this.mishap(`${method} ${path}`, body);
    const fail = (status: number) => new HttpErrorResponse({ status, url, error: '{"message":"No"}' });
    if (mishap === 'Wi-Fi page') return new HttpResponse({ url, body: '<h1>Welcome</h1>' });
    if (mishap && mishap !== 'lost reply') throw fail(mishap === 'down' ? 0 : mishap);

    const key = url.startsWith(api) && this.knowsKeys ? request.headers.get(REQUEST_KEY_HEADER) : null;
    const data = this.replies.get(key) ?? this.run(method, path, body);
    if (data === undefined) throw fail(404);
    if (key) this.replies.set(key, structuredClone(data));
    if (mishap) throw fail(0);
    return new HttpResponse({ url, body: JSON.stringify({ data }) });
  }

  private run(method: string, path: string, body: Row): unknown {
    const [table, rest] = path.split('/');
    const rows = this.tables[table];
    const byId = (id: unknown) => rows.find((row) => row['id'] === id) ?? null;
    const entries = this.tables['TicketHistory'].filter((entry) => entry['ticketId'] === body['ticketId']);
    switch (rest ?? table) {
      case 'saveImage.php':
        return !!this.pictures.set(`${String(body['id'])}/${String(body['imageName'])}`, body['imageData']);
      case 'getNewTicketNumber':
        return { ticketNumber: String(++this.lastNumber) };
      case 'getTicketsByUser':
        return rows;
      case 'getTicket':
      case 'getTicketForSync':
      case 'getHistoryEntryForSync':
        return byId(body['ticketId'] ?? body['historyId']);
      case 'getTicketHistory':
        return entries.map((entry) => ({ ...entry, date: new Date(Number(entry['date']) * 1000) }));
      case 'deleteByHistoryId':
        return !!(this.tables[table] = rows.filter((row) => row['ticketHistoryId'] !== body['historyId']));
      case 'getImagesForTicket':
        return rows.filter((image) => entries.some(({ id }) => id === image['ticketHistoryId']));
    }
    if (!rows) return undefined;
    if (!rest) return rows[rows.push({ ...body, id: String(++this.lastId) }) - 1];
    const row = byId(rest);
    if (!row) return undefined;
    return method === 'DELETE' ? !!rows.splice(rows.indexOf(row), 1) : Object.assign(row, body);
  }
}

/** Starts the app, with a signal, on this database and these picture files. */
export function startTickets(
  sql: SqlDatabase,
  server: TicketServer,
  files: Map<string, string>,
  { stepsToLive, providers = [] }: Parameters<typeof startApp>[2] = {},
) {
  const imageFiles: Partial<ImageFiles> = {
    ensureFolder: async () => undefined,
    read: async (name) => files.get(name) ?? Promise.reject(new FileMissingError(name)),
    write: async (name, text) => void files.set(name, text),
    remove: async (name) => void files.delete(name),
  };
  const app = startApp(sql, server, {
    stepsToLive,
    providers: [{ provide: ImageFiles, useValue: imageFiles }, ...providers],
  });
  TestBed.inject(LocalStorageService).set(userConst, user);
  setSignal(server, true);
  return app;
}

export async function createTicket(name: string): Promise<ShownTicket> {
  return dataOrThrow(await TestBed.inject(TicketStore).create(newTicket(name)));
}

/** As the gallery does without a signal. Gives the local ids of the entry and its photos. */
export async function addPhotos(ticket: TicketRef, ...names: string[]) {
  const store = TestBed.inject(TicketOfflineDBService);
  const ids = await TestBed.inject(TicketStore).locate(ticket);
  const localHistoryId = await store.saveHistory(newHistoryEntry(ids, user, { type: 'images added' }));
  const localImageIds = [];
  for (const name of names) {
    await TestBed.inject(ImageFiles).write(name, `picture ${name}`);
    localImageIds.push(await store.saveImage({ localHistoryId, name }, 'Tickets'));
  }
  return { localHistoryId, localImageIds };
}

export async function syncTickets(kind?: SyncRun['kind']): Promise<SyncRun> {
  const run = newRun(kind);
  await TestBed.inject(TicketSyncService).sync(run);
  return run;
}

export async function countWaiting(sql: SqlDatabase): Promise<number> {
  const all =
    'SELECT 1 FROM Tickets UNION ALL SELECT 1 FROM TicketHistory UNION ALL SELECT 1 FROM TicketImage';
  return (await sql.execute(all)).rows.length;
}
