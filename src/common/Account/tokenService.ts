import { Injectable } from '@angular/core';

/** Whether the access token was last seen expired: null until the first request. */
@Injectable({ providedIn: 'root' })
export class TokenService {
  private expired: boolean | null = null;

  isExpired(): boolean | null {
    return this.expired;
  }

  setExpired(expired: boolean): void {
    this.expired = expired;
  }
}
