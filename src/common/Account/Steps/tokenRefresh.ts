import { inject, Injectable } from '@angular/core';
import { IS_SECRET, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure, toFailure } from '@/common/Requests/requestFailure';
import { ServerClient } from '@/common/Requests/serverClient';
import { api } from '@/wiring/settings';
import { SignedInUser } from '../signedInUser';
import { isExpired } from './tokenSecondsLeft';

/** How long a failed exchange stands. The old token is still good meanwhile. */
const failureLasts = 60_000;
/** Every request waits for it. */
const exchangeTimeLimit = 10_000;

interface Exchange {
  token: string;
  fresh: Promise<string>;
  standsUntil: number;
}

export const isRefusal = (error: unknown): boolean => [401, 403].includes(toFailure(error).status);

/** Whether the failed exchange of a token ends its session. Until it runs out, only a plain refusal does. */
export function endsSession(error: unknown, token: string): boolean {
  return isRefusal(error) || (isExpired(token) && !isOutage(toFailure(error)));
}

/** No answer, that of a server in trouble, and a Wi-Fi's sign-in page say nothing about the token. */
function isOutage({ status, body }: RequestFailure): boolean {
  return [0, 408, 425, 429].includes(status) || status > 501 || (status < 400 && /^\s*[<{]/.test(body));
}

/** Exchanges the signed-in user's token for a fresh one. All who ask while it runs share one exchange. */
@Injectable({ providedIn: 'root' })
export class TokenRefresh {
  private readonly server = inject(ServerClient);
  private readonly user = inject(SignedInUser);
  private latest?: Exchange;

  refresh(token: string): Promise<string> {
    if (this.latest?.token !== token || performance.now() >= this.latest.standsUntil) {
      const exchange: Exchange = { token, fresh: this.exchange(token), standsUntil: Infinity };
      exchange.fresh.then(
        // Within a second the server gives the same token once more.
        () => (exchange.standsUntil = 0),
        () => (exchange.standsUntil = performance.now() + failureLasts),
      );
      this.latest = exchange;
    }
    return this.latest.fresh;
  }

  private async exchange(token: string): Promise<string> {
    const owner = this.user.find()?.userAccessId;
    const fresh = await this.server.read<unknown>({
      method: 'POST',
      url: `${api}/refreshJWT`,
      body: JSON.stringify({ token }),
      flags: [WITHOUT_TOKEN, IS_SECRET],
      timeLimit: exchangeTimeLimit,
    });
    if (typeof fresh !== 'string' || !fresh)
      throw new RequestFailure('notAnAnswer', 200, 'No token came back');
    if (this.user.is(owner)) this.user.update({ token: fresh });
    return fresh;
  }
}
