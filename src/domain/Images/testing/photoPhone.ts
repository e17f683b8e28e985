import { HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import type { Provider } from '@angular/core';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, setSignal, startApp } from '@/offline/testing/fakePhone';

type Row = Record<string, string>;

/** Keeps pictures, history entries and image rows as the server does, so that a test can see what is left. */
export class PhotoServer extends FakeServer {
  readonly pictures = new Map<string, string>();
  readonly tables: Record<string, Row[]> = { TicketHistory: [], TicketImage: [] };
  /** Method and the last part of the URL, such as "POST saveImage.php". */
  readonly calls: string[] = [];
  /** `lost` makes the change and loses its reply; `gone` doesn't know the record; `refused` may not change it. */
  fault: (call: string, body: Row) => 'fail' | 'lost' | 'gone' | 'refused' | undefined | Promise<undefined> =
    () => undefined;
  private readonly answers = new Map<string, string>();
  private lastId = 0;

  override async answer({ url, method, body, headers }: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    if (!this.reachable) throw new HttpErrorResponse({ status: 0, url });
    const path = url.split('/');
    const call = `${method} ${path.at(method === 'DELETE' ? -2 : -1)}`;
    const fields = JSON.parse(String(body ?? '{}')) as Row;
    this.calls.push(call);
    const fault = await this.fault(call, fields);
    if (fault === 'fail') throw new HttpErrorResponse({ status: this.reachable ? 500 : 0, url, error: '{}' });
    if (fault === 'refused') throw new HttpErrorResponse({ status: 403, url, error: '{}' });
    if (fault === 'gone') throw new HttpErrorResponse({ status: 404, url, error: '{}' });
    const key = headers.get(REQUEST_KEY_HEADER) ?? String(Math.random());
    if (!this.answers.has(key)) this.answers.set(key, this.run(method, path, fields));
    if (fault === 'lost') throw new HttpErrorResponse({ status: 504, url });
    return new HttpResponse({ url, body: this.answers.get(key) });
  }

  private run(method: string, path: string[], fields: Row): string {
    const [table, last] = path.slice(-2);
    const without = (goes: (row: Row) => boolean) =>
      (this.tables[table] = this.tables[table].filter((row) => !goes(row)));
    const picture = `${fields['id'] ?? fields['itemId']}/${fields['imageName']}`;
    if (last === 'getImage.php') return this.pictures.get(picture) ?? '';
    if (last === 'getImagesForTicket') return JSON.stringify({ data: this.tables[table] });
    if (last === 'saveImage.php') this.pictures.set(picture, fields['imageData']);
    else if (method === 'DELETE') without(({ id }) => id === last);
    else {
      const row = { ...fields, id: String(++this.lastId) };
      (this.tables[last] ??= []).push(row);
      return JSON.stringify({ data: last === 'TicketImage' ? null : row });
    }
    return '{}';
  }
}

/** The phone app with a signal, on an empty server or on that of a colleague's phone. */
export function startPhotoPhone(providers: Provider[] = [], server = new PhotoServer()): PhotoServer {
  startApp(openTestSql(), server, { providers });
  setSignal(server, true);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  return server;
}
