import { HttpContextToken } from '@angular/common/http';
import type { Subject } from './subject';

/** A write is queued offline and never answered from the cache; anything else is a read. */
export const IS_WRITE = new HttpContextToken(() => false);

/** The request goes out without the access token, so a 403 to it says nothing about the session. */
export const WITHOUT_TOKEN = new HttpContextToken(() => false);

/** The body or the reply holds a password or a token: neither is ever cached, queued or logged. */
export const IS_SECRET = new HttpContextToken(() => false);

/** Never answered from the cache and never queued. */
export const IS_LIVE = new HttpContextToken(() => false);

/** The answer is not cached, since nothing would ever ask the cache for it. */
export const SKIPS_CACHE = new HttpContextToken(() => false);

/** A change that is sent from the queue, which has seen to its order already. */
export const IS_REPLAY = new HttpContextToken(() => false);

/** A 403 to this request doesn't log the user out: its sender decides what the refusal means. */
export const KEEPS_SESSION = new HttpContextToken(() => false);

/** What the user calls the record, for the notice should the change be refused. Most saves don't hold its name. */
export const RECORD_NAME = new HttpContextToken(() => '');

/** What an action is about. */
export const SUBJECT = new HttpContextToken<Subject | undefined>(() => undefined);

/** Longest wait for a reply, so that nothing that waits for one can hang. */
export const requestTimeLimit = 30_000;

/** A file on a weak signal takes longer than any other request. */
export const uploadTimeLimit = 120_000;

/** What an action's body is made whole from (`Rest`), as JSON. */
export const REST = new HttpContextToken(() => '');
