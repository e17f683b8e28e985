import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { unsavedChoicesConst } from '@/wiring/storageKeys';

/**
 * Keeps a proposal's unsaved choices, since its screen is made anew on each visit. They are stored at once: in a browser
 * window some ways out load the app anew. `BidOpener` forgets them.
 */
@Injectable({ providedIn: 'root' })
export class KeptChoices {
  private readonly storage = inject(LocalStorageService);

  keep(proposal: string, choices: object): void {
    this.storage.set(unsavedChoicesConst, { ...this.storage.get(unsavedChoicesConst), [proposal]: choices });
  }

  of(proposal: string): object {
    return this.storage.get(unsavedChoicesConst)?.[proposal] ?? {};
  }
}

/** The choices that differ from those that are stored. */
export const unsavedOf = <Data extends object>(choices: Data, stored?: Data): Partial<Data> =>
  Object.fromEntries(
    Object.entries(choices).filter(([key, choice]) => {
      const before: unknown = stored?.[key as keyof Data];
      return choice !== before && JSON.stringify(choice) !== JSON.stringify(before);
    }),
  ) as Partial<Data>;
