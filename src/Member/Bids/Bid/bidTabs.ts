import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';
import type { TradeModule } from '@/wiring/tradeTable';

/** A member of a combined bid has no proposal of its own while it is looked at from there. */
export function bidTabs({ screens }: TradeModule, { fromCombined }: { fromCombined: boolean }): TabMenuTab[] {
  return [
    { title: 'Info', state: 'member.bids.bid.info', hasAccess: true },
    { title: screens.measureTab, state: screens.measureState, hasAccess: true },
    {
      title: 'Price',
      state: screens.priceState,
      stateList: ['member.bids.bid.price.janitorial'],
      hasAccess: true,
    },
    { title: 'Proposal', state: screens.proposalState, hasAccess: !fromCombined },
    {
      title: 'Follow-up',
      state: 'member.bids.bid.followUp',
      hasAccess: screens.hasFollowUps && !fromCombined,
    },
  ];
}
