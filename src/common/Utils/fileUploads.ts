import { inject, Injectable } from '@angular/core';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { TextRequests } from '@/common/Requests/textRequests';
import { siteroot } from '@/wiring/settings';

/** A file on a weak signal takes longer than any other request. */
export const uploadTimeLimit = 120_000;

/** Sends files to pages of the web site, in forms that hold the user's token. */
@Injectable({ providedIn: 'root' })
export class FileUploads {
  private readonly requests = inject(TextRequests);

  /** The reply is as the page gives it: bare words, or a text with JSON. */
  send(path: string, form: FormData): Promise<string> {
    return this.requests.send({
      method: 'POST',
      url: siteroot + path,
      body: form,
      flags: [IS_SECRET],
      timeLimit: uploadTimeLimit,
    });
  }
}
