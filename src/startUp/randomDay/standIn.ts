import { HttpErrorResponse, HttpHeaders, HttpResponse, type HttpRequest } from '@angular/common/http';
import Database from 'better-sqlite3';

// The app's build finds no modules of Node's own to import.
const { cpSync, existsSync, mkdtempSync, readFileSync, rmSync } = process.getBuiltinModule('node:fs');
const { tmpdir } = process.getBuiltinModule('node:os');
const { join } = process.getBuiltinModule('node:path');

interface Reply {
  statusCode: number;
  body: string;
}

interface Server {
  inject(request: {
    method: string;
    url: string;
    headers: Record<string, string>;
    payload?: string;
  }): Promise<Reply>;
  close(): Promise<void>;
}

export type StoredRow = Record<string, string | null> & { id: string };

const account = '41';

/** Which record each table's pictures are stored under: the row's own `key`, or the `owner` of the parent that it names. */
const photoTables: Record<string, { folder: string; key: string; parent?: string; owner: string }> = {
  Tickets_TicketImage: {
    folder: 'Tickets',
    key: 'ticketHistoryId',
    parent: 'Tickets_TicketHistory',
    owner: 'ticketId',
  },
  Janitorial_InspectionImage: {
    folder: 'Inspections',
    key: 'inspectionHistoryId',
    parent: 'Janitorial_InspectionHistory',
    owner: 'inspectionId',
  },
  Janitorial_InspectionInspectImage: { folder: 'Inspects', key: 'inspectToItemId', owner: '' },
  Janitorial_ChecklistImagesToChecklistArea: { folder: 'Checklists', key: 'checklistAreaId', owner: '' },
};

const signInPages = /\/member\/(authenticate|login)\.php$/;

/** The stand-in server, in the process of the test and without a port. */
export class StandIn {
  /** Looking at a password takes longer than all else. */
  private static readonly signIns = new Map<string, Reply>();
  private static demo?: Promise<string>;
  private last: Promise<unknown> = Promise.resolve();

  afterAnswer: () => void = () => undefined;

  private constructor(
    private readonly server: Server,
    private readonly dataDir: string,
    private readonly database: Database.Database,
  ) {}

  /** With fresh demo data. */
  static async open(): Promise<StandIn> {
    const demo = await (this.demo ??= fillDemo());
    const dataDir = newFolder();
    cpSync(demo, dataDir, { recursive: true });
    const server = await createServer(dataDir);
    return new StandIn(server, dataDir, new Database(join(dataDir, 'site.sqlite'), { readonly: true }));
  }

  static async forgetDemo(): Promise<void> {
    if (this.demo) rmSync(await this.demo, { recursive: true });
  }

  async close(): Promise<void> {
    this.database.close();
    await this.server.close();
    rmSync(this.dataDir, { recursive: true });
  }

  /** One request at a time, so that each change can be seen. */
  answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    return this.answerInTurn(() => request);
  }

  /** For a request that goes by what is stored at its turn. */
  answerInTurn(build: () => HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const answer = this.last.then(() => this.answerNow(build()));
    this.last = answer.catch(() => undefined);
    return answer;
  }

  private async answerNow(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { method, headers } = request;
    const { pathname, search } = new URL(request.urlWithParams, location.href);
    const payload = request.body == null ? undefined : String(request.body);
    const url = pathname + search;
    const sent = { method, url, headers: plain(headers), payload };
    const isSignIn = signInPages.test(pathname);
    const known = isSignIn ? StandIn.signIns.get(url + payload) : undefined;
    const reply = known ?? (await this.server.inject(sent));
    this.afterAnswer();
    if (isSignIn) StandIn.signIns.set(url + payload, reply);
    const { statusCode: status, body } = reply;
    if (status >= 400) throw new HttpErrorResponse({ status, url: request.url, error: body });
    return new HttpResponse({ status, url: request.url, body });
  }

  /** What the rows of a table have in that column; for photos, what their pictures show. */
  texts(table: string, column: string): string[] {
    if (column !== 'picture') return this.rows(table).flatMap((row) => row[column] ?? []);
    const { folder, parent, key, owner } = photoTables[table];
    const owners = new Map(parent ? this.rows(parent).map((row) => [row.id, row[owner]]) : []);
    return this.rows(table).flatMap((row) => {
      const id = parent ? owners.get(row[key] ?? '') : row[key];
      const file = join(this.dataDir, 'images', account, folder, String(id), `${row['name']}.jpg`);
      return existsSync(file) ? readFileSync(file, 'latin1') : `no picture for ${table} ${row.id}`;
    });
  }

  valueOf(table: string, id: string, column: string): string | null {
    const select = this.database.prepare(`select data ->> ? from ${table} where id = ?`);
    return (select.pluck().get(column, id) as string | null | undefined) ?? null;
  }

  /** All rows of the demo company, whoever may see them. */
  rows(table: string): StoredRow[] {
    const rows = this.database
      .prepare(`select id, data from ${table} where account = ? order by id`)
      .all(account);
    return (rows as { id: number; data: string }[]).map(({ id, data }) => ({
      ...(JSON.parse(data) as object),
      id: String(id),
    }));
  }
}

function plain(headers: HttpHeaders): Record<string, string> {
  return Object.fromEntries(headers.keys().map((name) => [name, headers.get(name) ?? '']));
}

const newFolder = () => mkdtempSync(join(tmpdir(), 'sparvik-'));

type CreateServer = (options: { dataDir: string; print(): void }) => Promise<Server>;
let code: { createServer: CreateServer } | undefined;

const createServer = (dataDir: string) => code!.createServer({ dataDir, print: () => undefined });

async function fillDemo(): Promise<string> {
  const dataDir = newFolder();
  const ofTestDom = globalThis.Uint8Array;
  // The test's DOM brings a class of its own, of which Node's buffers are none.
  globalThis.Uint8Array = Object.getPrototypeOf(Buffer) as Uint8ArrayConstructor;
  try {
    code ??= await fetchCode();
    await (await createServer(dataDir)).close();
  } finally {
    globalThis.Uint8Array = ofTestDom;
  }
  return dataDir;
}

/** Not by an import that the app's build would follow: the server has types and settings of its own. */
async function fetchCode() {
  const { tsImport } = await import('tsx/esm/api');
  const folder = process.cwd();
  return (await tsImport(`${folder}/server/app.ts`, `file://${folder}/`)) as typeof code;
}
