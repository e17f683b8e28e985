import { HttpContextToken } from '@angular/common/http';

/** A write is queued offline and never answered from the cache; anything else is a read. */
export const IS_WRITE = new HttpContextToken(() => false);

/** The request goes out without the access token. */
export const WITHOUT_TOKEN = new HttpContextToken(() => false);

/** The body or the reply holds a password or a token: neither is ever cached, queued or logged. */
export const IS_SECRET = new HttpContextToken(() => false);

/** A queued request that the sync sends again: a failure leaves it in the queue where it is. */
export const IS_REPLAY = new HttpContextToken(() => false);

/** Longest wait for a reply, so that nothing that waits for one can hang. */
export const requestTimeLimit = 30_000;
