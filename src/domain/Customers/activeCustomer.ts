import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { parseAnswer } from '@/common/Requests/answer';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { pause } from '@/common/Utils/pause';
import { sameText } from '@/common/Utils/sameText';
import { storedJson } from '@/common/Utils/storedJson';
import { TabStorage } from '@/common/Utils/tabStorage';
import { customerConst, prospectConst, type CustomerInHand } from '@/wiring/storageKeys';
import type { Customer } from './customer';

export type CustomerKind = 'customer' | 'prospect';

/** A record or its row of the list. The server session gets whatever fields it has. */
type NamedRecord = Pick<Customer, 'id' | 'name' | 'isProspect'> & { buildingName?: string };

const kinds = {
  customer: { key: customerConst, sessionKey: 'activeCustomer', other: 'prospect' },
  prospect: { key: prospectConst, sessionKey: 'activeProspect', other: 'customer' },
} as const;

/** How long a covered screen waits for the server session, which only the web site's pages need. */
const patience = 3000;

/** The customer or prospect whose screens are open, for this app's screens and for the web site's pages. */
@Injectable({ providedIn: 'root' })
export class ActiveCustomer {
  private readonly storage = inject(LocalStorageService);
  private readonly tab = inject(TabStorage);
  private readonly session = inject(SessionService);
  private readonly network = inject(NetworkService);
  private lastWrite: Promise<unknown> = Promise.resolve();

  get(kind: CustomerKind): CustomerInHand | null {
    return this.storage.get(kinds[kind].key);
  }

  /**
   * Also finds the one that a page of the web site has opened, which only the server session knows. What that has from
   * another browser tab isn't open in this one.
   */
  async find(kind: CustomerKind): Promise<CustomerInHand | null> {
    if (this.get(kind)) return this.get(kind);
    const record = parseAnswer(await this.session.getSessionKey(kinds[kind].sessionKey));
    const { Customer__id: id, Customer__name: name } = record ?? {};
    if (id && String(id) !== String(this.openElsewhere(kind)?.id))
      this.set(kind, { id: String(id), name: String(name ?? '') });
    return this.get(kind);
  }

  set(kind: CustomerKind, inHand: CustomerInHand | null): void {
    this.storage.set(kinds[kind].key, inHand?.id ? { id: inHand.id, name: inHand.name } : null);
  }

  unset(kind: CustomerKind): void {
    this.storage.remove(kinds[kind].key);
  }

  /** Opens a record everywhere: here, in the server session, and no longer as the other kind. */
  async makeActive(record: NamedRecord): Promise<void> {
    this.unset(kinds[kindOf(record)].other);
    await this.remember(record);
  }

  /** The same for a record that was just saved or created, which leaves the other kind as it is. */
  async remember(record: NamedRecord): Promise<void> {
    this.set(kindOf(record), { id: record.id, name: record.buildingName ?? record.name });
    await this.setSessionActiveCustomer(record);
  }

  setSessionActiveCustomer(record: NamedRecord): Promise<void> {
    const fields = Object.entries(record).map(([name, value]) => [`Customer__${name}`, value as unknown]);
    const data = { [kinds[kindOf(record)].sessionKey]: Object.fromEntries(fields) };
    return this.writeSession(() => this.session.setSession(data));
  }

  unsetSession(kind: CustomerKind): Promise<void> {
    return this.writeSession(() => this.session.unsetSessionKey(kinds[kind].sessionKey));
  }

  private openElsewhere(kind: CustomerKind): CustomerInHand | null {
    return storedJson(kinds[kind].key.name, { getItem: (name) => this.tab.ofAnotherTab(name) });
  }

  /**
   * One after the other, or the list's slow "nobody is open" could undo the pick that followed it. Offline there
   * is no session to write to; the caller goes on all the same.
   */
  private async writeSession(write: () => Promise<unknown>): Promise<void> {
    if (this.network.isOfflineApp()) return;
    this.lastWrite = this.lastWrite.then(write, write);
    await Promise.race([this.lastWrite, pause(patience)]);
  }
}

export function kindOf({ isProspect }: { isProspect?: string | number | null }): CustomerKind {
  return sameText(isProspect, '1') ? 'prospect' : 'customer';
}
