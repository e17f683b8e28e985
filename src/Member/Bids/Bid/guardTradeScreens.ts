import { computed, DestroyRef, effect, inject, untracked, type Signal } from '@angular/core';
import { TransitionService, UIRouterGlobals } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { redirect } from '@/common/Navigation/redirect';
import type { StateName } from '@/wiring/stateName';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';

type TradeTest = (trade: TradeModule) => boolean;

const hasAreas: TradeTest = (trade) => !!trade.areas;
const hasPanes: TradeTest = (trade) => !trade.areas;
const hasWorktypes: TradeTest = (trade) => !!trade.worktypes;
const hasTasksByArea: TradeTest = (trade) => !trade.worktypes;
const hasFollowUps: TradeTest = (trade) => trade.screens.hasFollowUps;
const hasItems: TradeTest = (trade) => !!trade.measure?.isJanitorial;

/** The screens that only some trades have. An entry also holds for the state's children. */
const onlyIf: Partial<Record<StateName, TradeTest>> = {
  'member.bids.bid.areas': hasAreas,
  'member.bids.bid.rooms': hasAreas,
  'member.bids.bid.areasForm': hasAreas,
  'member.bids.bid.express': hasAreas,
  'member.bids.bid.panes': hasPanes,
  'member.bids.bid.panesCount': hasPanes,
  'member.bids.bid.panesForm': hasPanes,
  'member.bids.bid.panesNotes': hasPanes,
  'member.bids.bid.expressPanes': hasPanes,
  'member.bids.bid.areasOptionsJan': hasTasksByArea,
  'member.bids.bid.optionsViewJan': hasTasksByArea,
  'member.bids.bid.areasAddTask': hasTasksByArea,
  'member.bids.bid.areasAddCustomTask': hasTasksByArea,
  'member.bids.bid.areasAddItem': hasItems,
  'member.bids.bid.areasOptionsMulti': hasWorktypes,
  'member.bids.bid.areasOptionsMulti.area': hasAreas,
  'member.bids.bid.followUp': hasFollowUps,
  // Each trade has a price screen of its own.
  ...Object.fromEntries(
    Object.values(moduleLookupConst).map(({ screens }): [StateName, TradeTest] => [
      screens.priceState,
      (trade) => trade.screens.priceState === screens.priceState,
    ]),
  ),
  'member.bids.bid.proposal': (trade) => trade.screens.proposalState === 'member.bids.bid.proposal',
  'member.bids.bid.proposal2': (trade) => trade.screens.proposalState === 'member.bids.bid.proposal2',
};

const hasScreen = (trade: TradeModule, state = '') =>
  Object.entries(onlyIf).every(([name, test]) => !`${state}.`.startsWith(`${name}.`) || test(trade));

/**
 * For the shell's constructor. A URL, or the way back after a change of bid, can name a screen that the open bid's
 * trade lacks; it then leads to the trade's own price or proposal, or else to its measuring tab. Gives whether the current screen may be created.
 */
export function guardTradeScreens(openTrade: () => TradeModule | undefined): Signal<boolean> {
  const router = inject(UIRouterGlobals);
  const frame = inject(MemberFrame);
  const history = inject(HistoryService);
  const insteadOf = (state?: string) => {
    const trade = openTrade();
    if (!trade || hasScreen(trade, state)) return undefined;
    if (state?.startsWith('member.bids.bid.price.')) return trade.screens.priceState;
    return state?.startsWith('member.bids.bid.proposal')
      ? trade.screens.proposalState
      : trade.screens.measureState;
  };

  // A change that builds the shell anew may be to a bid of another trade.
  const stop = inject(TransitionService).onStart({ retained: 'member.bids.bid' }, (change) => {
    const instead = insteadOf(change.to().name);
    return instead && redirect(change, instead);
  });
  inject(DestroyRef).onDestroy(() => stop());

  // The shell's first screen is entered before the trade is known.
  const instead = computed(() => {
    frame.screenNumber();
    return insteadOf(router.current.name);
  });
  effect(() => {
    const state = instead();
    if (state) untracked(() => void history.goToNoHistory(state));
  });
  return computed(() => !instead());
}
