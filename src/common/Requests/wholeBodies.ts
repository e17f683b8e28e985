import { Injectable } from '@angular/core';
import { urlPattern } from './actionCall';
import { toBody } from './requestBody';
import { RequestFailure, toFailure } from './requestFailure';
import type { LiveOptions } from './serverClient';
import type { Subject } from './subject';
import { wholeBody, type Changed, type Fields } from './wholeBody';

/** What the changes in an action's body leave out. It waits with them when there is no signal. */
export interface Rest<Body, Asked = unknown> {
  /** The rest of the body as the screen shows it, with all members of its rows and records. */
  shown: Partial<Body>;
  /** What the action's read needs and its body lacks, such as the bid whose lines are saved. */
  asked?: Asked;
}

/**
 * Reads the body of an action as the server has it at present, as far as it has it. What earlier versions have queued
 * comes without its rest.
 */
export type StoredBody<Body, Asked = unknown> = (
  changed: Changed<Body>,
  options: LiveOptions,
  rest?: Rest<Body, Asked>,
) => Promise<Changed<Body>>;

interface Action {
  url: RegExp;
  subject: Subject;
  stored: StoredBody<Fields>;
}

type Sent = Record<'url' | 'body' | 'rest', string>;

/**
 * The actions that set all members of their record, so that one which is missing in their body would be emptied. Screens
 * and the queue hold only what was changed. The rest is filled in when the action is sent, from what the server has then.
 */
@Injectable({ providedIn: 'root' })
export class WholeBodies {
  private readonly actions: Action[] = [];

  declare(path: string, subject: Subject, stored: StoredBody<Fields>): void {
    this.actions.push({ url: urlPattern(path), subject, stored });
  }

  /**
   * Gives the body as it goes out, or undefined when it is whole as it is. When the rest can't be read, the action fails:
   * a partial body never goes out.
   */
  complete(url: string, body: string, rest: string, options: LiveOptions): Promise<string> | undefined {
    const action = this.actions.find((each) => each.url.test(url));
    if (!action && rest) {
      const text = `provideSync.ts has to make the service that declares ${url} with writeWhole`;
      // A sync tells nobody why a request has failed.
      console.error(text);
      throw new Error(text);
    }
    return action && this.fillIn(action, { url, body, rest }, options);
  }

  private async fillIn({ url, subject, stored }: Action, sent: Sent, options: LiveOptions): Promise<string> {
    const changed = JSON.parse(sent.body) as Fields;
    const rest = sent.rest ? (JSON.parse(sent.rest) as Rest<Fields>) : undefined;
    const inUrl = url.exec(sent.url)?.groups;
    const now = await stored({ ...inUrl, ...changed }, options, rest).catch(notSent);
    return toBody(wholeBody(changed, now, rest?.shown ?? {}, subject))!;
  }
}

/** A read that failed changed nothing, so it isn't unclear what became of the action. */
function notSent(error: unknown): never {
  const failure = toFailure(error);
  if (!failure.isUnclear) throw failure;
  throw Object.assign(new RequestFailure('heldBack', 0, failure.message), { cause: failure });
}
