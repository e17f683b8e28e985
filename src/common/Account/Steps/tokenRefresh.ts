import { inject, Injectable } from '@angular/core';
import { IS_SECRET, KEEPS_SESSION, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { ServerClient } from '@/common/Requests/serverClient';
import { api } from '@/wiring/settings';
import { SignedInUser } from '../signedInUser';

/** Exchanges the signed-in user's token for a fresh one. All who ask while it runs share one exchange. */
@Injectable({ providedIn: 'root' })
export class TokenRefresh {
  private readonly server = inject(ServerClient);
  private readonly user = inject(SignedInUser);
  private readonly running = new Map<string, Promise<string>>();

  refresh(token: string): Promise<string> {
    const running = this.running.get(token);
    if (running) return running;
    const exchange = this.exchange(token).finally(() => this.running.delete(token));
    this.running.set(token, exchange);
    return exchange;
  }

  private async exchange(token: string): Promise<string> {
    const owner = this.user.find()?.userAccessId;
    const fresh = await this.server.read<unknown>({
      method: 'POST',
      url: `${api}/refreshJWT`,
      body: JSON.stringify({ token }),
      // Callers log out fully when this fails; a 403 would start a partial log-out first.
      flags: [WITHOUT_TOKEN, IS_SECRET, KEEPS_SESSION],
    });
    if (typeof fresh !== 'string' || !fresh)
      throw new RequestFailure('notAnAnswer', 200, 'No token came back');
    if (this.user.is(owner)) this.user.update({ token: fresh });
    return fresh;
  }
}
