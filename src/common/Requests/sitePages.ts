import type { HttpContextToken } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { siteroot } from '@/wiring/settings';
import { IS_SECRET, uploadTimeLimit } from './requestContext';
import { RequestFailure } from './requestFailure';
import { TextRequests } from './textRequests';

/** Only whole pages have one of these tags. After such an error the server printed nothing more, so no reply either. */
const noAnswer = /<(!doctype|html|head|body|title|meta|script|h1)\b|\b(fatal|parse) error\b/i;
/** What the server's own notices put before a reply, which is JSON, a word or nothing. */
const notices = /^\s*<.*?>\s*(?=[[{]|\w*$)/s;

/** Such as that of a Wi-Fi or of a server in maintenance, or the error at which the server stopped. */
export const isWebPage = (reply: string) => noAnswer.test(reply);

type FormValue = string | number | boolean | null | undefined | { [name: string]: FormValue };

/**
 * The web site's own pages. They answer bare words ("true", "null", "expired"), so the reply stays text and
 * whoever asked reads it. They are never cached or queued.
 */
@Injectable({ providedIn: 'root' })
export class SitePages {
  private readonly requests = inject(TextRequests);

  get(path: string, flags?: HttpContextToken<boolean>[]): Promise<string> {
    return this.requests.send({ method: 'GET', url: siteroot + path, flags });
  }

  postForm(
    path: string,
    fields: Record<string, FormValue>,
    flags?: HttpContextToken<boolean>[],
  ): Promise<string> {
    const contentType = 'application/x-www-form-urlencoded';
    return this.requests.send({
      method: 'POST',
      url: siteroot + path,
      body: toForm(fields),
      contentType,
      flags,
    });
  }

  /**
   * For whoever relies on the answer: rejects when a web page comes instead. Gives the reply without the notices that the
   * server may have printed before it.
   */
  async ask(...request: Parameters<SitePages['postForm']>): Promise<string> {
    const reply = await this.postForm(...request);
    if (!/^\s*</.test(reply)) return reply;
    if (isWebPage(reply)) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply', reply);
    return reply.replace(notices, '');
  }

  postJson(path: string, body?: object, flags?: HttpContextToken<boolean>[]): Promise<string> {
    return this.requests.send({ method: 'POST', url: siteroot + path, body: JSON.stringify(body), flags });
  }

  /** A form with the user's token, and perhaps a file. */
  postMultipart(path: string, body: FormData): Promise<string> {
    return this.requests.send({
      method: 'POST',
      url: siteroot + path,
      body,
      flags: [IS_SECRET],
      timeLimit: uploadTimeLimit,
    });
  }
}

/** Fields in the order given, records as `name[member]`, nothing as an empty text. */
export function toForm(fields: Record<string, FormValue>): string {
  const pairs: string[] = [];
  const add = (name: string, value: FormValue) => {
    if (value !== null && typeof value === 'object') {
      for (const [member, inner] of Object.entries(value)) add(`${name}[${member}]`, inner);
    } else {
      pairs.push(`${encodeURIComponent(name)}=${encodeURIComponent(value ?? '')}`);
    }
  };
  for (const [name, value] of Object.entries(fields)) add(name, value);
  return pairs.join('&');
}
