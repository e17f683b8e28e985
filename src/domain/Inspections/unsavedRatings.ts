import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import { unsavedRatingsConst } from '@/wiring/storageKeys';
import type { InspectDraft } from './inspectDraft';

type Drafts = readonly InspectDraft[];

/**
 * What the user has rated and not saved yet, until it is saved or its inspect deleted. On a phone it is in the
 * database: when the app is killed, local storage forgets its last seconds, and a draft would outlive its own save.
 */
@Injectable({ providedIn: 'root' })
export class UnsavedRatings {
  private readonly database = inject(OfflineDatabaseService);
  private readonly storage = inject(LocalStorageService);
  private readonly browser = inject(BrowserService);
  private readonly user = inject(SignedInUser);
  /** As JSON. A full phone stores none. */
  private readonly known = new Map<string, string>();

  /** Never fails, like `keep`: without its database the app rates all the same. */
  async of(inspectionId: string): Promise<Drafts> {
    if (!this.browser.isMobileApp()) return this.onSite()[this.keyOf(inspectionId)] ?? [];
    const known = this.known.get(this.keyOf(inspectionId));
    if (known) return JSON.parse(known) as Drafts;
    const where = { ownerAccessId: this.user.userAccessId, inspectionId: String(inspectionId) };
    const found = this.database.getBy<{ drafts: string }>('UnsavedRatings', where);
    const [row] = await found.then(({ rows }) => rows).catch(() => []);
    return row ? (JSON.parse(row.drafts) as Drafts) : [];
  }

  async keep(inspectionId: string, drafts: Drafts): Promise<void> {
    if (!this.browser.isMobileApp()) return this.keepOnSite(inspectionId, drafts);
    const row = [this.user.userAccessId, String(inspectionId)];
    this.known.set(this.keyOf(inspectionId), JSON.stringify(drafts));
    const written = drafts.length
      ? this.database.execute('INSERT OR REPLACE INTO UnsavedRatings VALUES (?, ?, ?)', [
          ...row,
          JSON.stringify(drafts),
        ])
      : this.database.execute('DELETE FROM UnsavedRatings WHERE ownerAccessId = ? AND inspectionId = ?', row);
    await written.catch(() => undefined);
  }

  private keepOnSite(inspectionId: string, drafts: Drafts): void {
    const { [this.keyOf(inspectionId)]: _, ...others } = this.onSite();
    const all = drafts.length ? { ...others, [this.keyOf(inspectionId)]: drafts } : others;
    this.storage.set(unsavedRatingsConst, all);
  }

  private onSite(): Record<string, Drafts> {
    return (this.storage.get(unsavedRatingsConst) ?? {}) as Record<string, Drafts>;
  }

  /** The browser may have another user next. */
  private keyOf(inspectionId: string): string {
    return `${this.user.userAccessId} ${inspectionId}`;
  }
}
