import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { makeReport } from '../makeReport';
import { ReportWriter } from '../reportWriter';

const pixel = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNk+A8AAQUBAScY42YAAAAASUVORK5CYII=';
const measured = JSON.stringify({ data: pixel, width: 1, height: 1 });
/** The reply of the image page: one pixel, with its size where that is asked for. */
export const picture = (body: unknown) => (String(body).includes('getDimensions') ? measured : pixel);

/** The same page, where the logo or the photos fail as often as told. */
export function failing(what: 'logo' | 'photo', status: number, times = Infinity) {
  return (body: unknown) => {
    const isPhoto = /getDimensions|reference/.test(String(body));
    if (isPhoto === (what === 'photo') && times-- > 0) throw new HttpErrorResponse({ status });
    return isPhoto ? measured : pixel;
  };
}

/** Tests have no workers, so their reports are made on the spot. */
export function writeReportsHere(): void {
  const write: ReportWriter['write'] = async (order, onProgress) => makeReport(await order, onProgress);
  TestBed.overrideProvider(ReportWriter, { useValue: { write } });
}

/** The app with a server that answers by the last part of the URL, and fails where it has no answer. */
export async function startReportApp(replies: Record<string, unknown>) {
  const requests: HttpRequest<unknown>[] = [];
  const handle = (request: HttpRequest<unknown>) =>
    defer(async () => {
      requests.push(request);
      const known = replies[request.url.split('/').at(-1) ?? ''];
      const reply = typeof known === 'function' ? await known(request.body) : known;
      if (reply === undefined) throw new HttpErrorResponse({ status: 500, url: request.url });
      return new HttpResponse({ body: typeof reply === 'string' ? reply : JSON.stringify({ data: reply }) });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  writeReportsHere();
  await startApp();
  return requests;
}

/** What a PDF says, in the order drawn, with the number of its pictures. */
export async function readPdf(blob: Blob) {
  const content = Buffer.from(await blob.arrayBuffer()).toString('latin1');
  return {
    texts: [...content.matchAll(/^\((.*)\) Tj$/gm)].map(([, text]) => text.replace(/\\(.)/g, '$1')),
    pages: content.match(/\/Type \/Page$/gm)?.length,
    pictures: content.match(/ Do$/gm)?.length ?? 0,
  };
}
