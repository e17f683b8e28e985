import { Injectable } from '@angular/core';
import { toBody } from '@/common/Requests/requestBody';
import { Resource } from '@/common/Requests/resource';
import { api } from '@/wiring/settings';
import { mailKinds } from './mailKinds';

/** How many e-mails of each kind the account may send in a day, under the names in `mailKinds`. */
export type UserEmailLimits = Record<string, string | number | null>;

const whole = (value: unknown) => parseInt(String(value), 10);

@Injectable({ providedIn: 'root' })
export class UserEmailLimitsService extends Resource<UserEmailLimits> {
  constructor() {
    super('Janitorial/UserEmailLimits', []);
  }

  readonly getLimitsForUser = this.read<{ userId: string }, UserEmailLimits | null>('getLimitsForUser');

  /** Whether the account may send one more of this kind today. A limit that isn't a number counts as reached. */
  async allows(kind: string, userId: string): Promise<boolean> {
    const limits = await this.getLimitsForUser({ userId });
    const limited = mailKinds.get(kind);
    if (!limited) return true;
    const { count } = await this.server.read<{ count: string | number }>({
      method: 'POST',
      url: `${api}/${limited.history}/getEmailCountForUser`,
      body: toBody({ userId }),
    });
    return whole(count) < whole(limits?.[limited.limit]);
  }
}
