import { Injectable } from '@angular/core';
import type { makeReport } from './makeReport';

export type ReportReply = { progress: number } | { blob: Blob } | { error: string };

/** Makes reports in a worker: one with many photos would hold up the page for seconds. */
@Injectable({ providedIn: 'root' })
export class ReportWriter {
  /** The report's photos are gone afterwards. */
  readonly write: typeof makeReport = async (order, onProgress) => {
    const worker = new Worker(new URL('./reportWorker', import.meta.url), { type: 'module' });
    try {
      return await new Promise<Blob>((resolve, reject) => {
        worker.addEventListener('message', ({ data }: MessageEvent<ReportReply>) => {
          if ('progress' in data) onProgress?.(data.progress);
          else if ('blob' in data) resolve(data.blob);
          else reject(new Error(data.error));
        });
        // One that could not even start answers nothing.
        worker.addEventListener('error', ({ message }) =>
          reject(new Error(`The report stopped: ${message}`)),
        );
        worker.postMessage(order, [...new Set(photosIn(order))]);
      });
    } finally {
      worker.terminate();
    }
  };
}

/** They are handed over: to copy them all at once would freeze the page. */
function photosIn(part: unknown): ArrayBuffer[] {
  if (part instanceof Uint8Array) return [part.buffer as ArrayBuffer];
  return part && typeof part === 'object' ? Object.values(part).flatMap(photosIn) : [];
}
