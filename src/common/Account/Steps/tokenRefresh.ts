import { inject, Injectable } from '@angular/core';
import { IS_SECRET, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { ServerClient } from '@/common/Requests/serverClient';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { api } from '@/wiring/settings';
import { userConst } from '@/wiring/storageKeys';

/** Exchanges the signed-in user's token for a fresh one. All who ask while it runs share one exchange. */
@Injectable({ providedIn: 'root' })
export class TokenRefresh {
  private readonly server = inject(ServerClient);
  private readonly storage = inject(LocalStorageService);
  private readonly running = new Map<string, Promise<string>>();

  refresh(token: string): Promise<string> {
    const running = this.running.get(token);
    if (running) return running;
    const exchange = this.exchange(token).finally(() => this.running.delete(token));
    this.running.set(token, exchange);
    return exchange;
  }

  private async exchange(token: string): Promise<string> {
    const owner = this.storage.get(userConst)?.userAccessId;
    const fresh = await this.server.read<unknown>({
      method: 'POST',
      url: `${api}/refreshJWT`,
      body: JSON.stringify({ token }),
      marks: [WITHOUT_TOKEN, IS_SECRET],
    });
    if (typeof fresh !== 'string' || !fresh)
      throw new RequestFailure('notAnAnswer', 200, 'No token came back');
    // Read again: meanwhile the user may have logged out or changed the language.
    const user = this.storage.get(userConst);
    if (user && user.userAccessId === owner) this.storage.set(userConst, { ...user, token: fresh });
    return fresh;
  }
}
