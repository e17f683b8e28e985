import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals, type Transition } from '@uirouter/angular';
import type { StateName } from '@/wiring/stateName';

/** Where the user only looks at the proposal: its pages, its sections, and below a page of the web site. */
const lookedAtFrom: StateName[] = [
  'member.view',
  'member.viewSelect',
  'member.bids.bid.proposalOptions',
  'emptyState',
];

/** Keeps a proposal's unsaved choices while the user looks at it. The tab is made anew on the way back. */
@Injectable({ providedIn: 'root' })
export class KeptChoices {
  private readonly globals = inject(UIRouterGlobals);
  private kept?: { bid: string; choices: object };

  keep(bid: string, choices: object): void {
    this.kept = { bid, choices };
  }

  /** Once, and not for a user who has been elsewhere since. */
  take(bid: string): object {
    const { kept } = this;
    this.kept = undefined;
    const change = this.globals.successfulTransitions.peekTail() as Transition | undefined;
    const isBack = lookedAtFrom.includes(change?.from().name as StateName);
    return isBack && kept?.bid === bid ? kept.choices : {};
  }
}
