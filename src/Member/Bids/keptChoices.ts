import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals, type Transition } from '@uirouter/angular';
import { isStepBack } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { StateName } from '@/wiring/stateName';
import { unsavedChoicesConst } from '@/wiring/storageKeys';

/**
 * Where the user only looks at the proposal: its pages, its sections, and below a page of the web site. A browser
 * window loads the app anew after such a page.
 */
const lookedAtFrom: (StateName | '')[] = [
  'member.view',
  'member.viewSelect',
  'member.bids.bid.preview',
  'member.bids.bid.proposalOptions',
  'emptyState',
  '',
];

/** Keeps a proposal's unsaved choices while the user looks at it. Its screen is made anew on the way back. */
@Injectable({ providedIn: 'root' })
export class KeptChoices {
  private readonly globals = inject(UIRouterGlobals);
  private readonly storage = inject(LocalStorageService);

  keep(proposal: string, choices: object): void {
    this.storage.set(unsavedChoicesConst, { ...this.read(), [proposal]: choices });
  }

  /** Once, and not for a user who has been elsewhere since. */
  take(proposal: string): object {
    const { [proposal]: kept = {}, ...others } = this.read();
    this.storage.set(unsavedChoicesConst, others);
    const change = this.globals.successfulTransitions.peekTail() as Transition | undefined;
    const isBack = !!change && (isStepBack(change) || lookedAtFrom.includes(change.from().name as StateName));
    return isBack ? kept : {};
  }

  private read(): Record<string, object> {
    return this.storage.get(unsavedChoicesConst) ?? {};
  }
}

/** The choices that differ from those that are stored. */
export const unsavedOf = <Data extends object>(choices: Data, stored?: Data): Partial<Data> =>
  Object.fromEntries(
    Object.entries(choices).filter(([key, choice]) => choice !== stored?.[key as keyof Data]),
  ) as Partial<Data>;
