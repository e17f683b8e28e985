import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { unsavedRatingsConst } from '@/wiring/storageKeys';
import type { InspectDraft } from './inspectDraft';

type Drafts = readonly InspectDraft[];

interface Unsaved {
  /** The phone may have another user next. */
  userAccessId: string;
  byInspection: Record<string, Drafts>;
}

/** What the user has rated and not saved yet, until it is saved or its inspect deleted. */
@Injectable({ providedIn: 'root' })
export class UnsavedRatings {
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);

  of(inspectionId: string): Drafts {
    return this.read()[inspectionId] ?? [];
  }

  keep(inspectionId: string, drafts: Drafts): void {
    const { [inspectionId]: _, ...byInspection } = this.read();
    if (drafts.length) byInspection[inspectionId] = drafts;
    const { userAccessId } = this.user;
    if (Object.keys(byInspection).length) {
      this.storage.set(unsavedRatingsConst, { userAccessId, byInspection } satisfies Unsaved);
    } else this.storage.remove(unsavedRatingsConst);
  }

  private read(): Unsaved['byInspection'] {
    const stored = this.storage.get(unsavedRatingsConst) as Unsaved | null;
    return stored?.userAccessId === this.user.userAccessId ? stored.byInspection : {};
  }
}
