import { TestBed } from '@angular/core/testing';
import { StateRegistry } from '@uirouter/angular';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { bidsConst } from '@/wiring/storageKeys';
import { ActiveBids } from './activeBids';
import { BidOpener } from './bidOpener';

it.each(['info', 'followUp'])(
  "a link opened on a bid's %s tab enters the shell of its own bid",
  async (tab) => {
    const { http, router, storage } = await startApp();
    const entered: unknown[] = [];
    const onEnter = () => void entered.push(storage.get(bidsConst)?.['janitorial'].id);
    const states = [
      { name: 'member.bids' },
      { name: 'member.bids.bid', onEnter },
      { name: 'member.bids.bid.info' },
      { name: 'member.bids.bid.followUp', params: { emailHistoryId: null } },
    ];
    for (const state of states) TestBed.inject(StateRegistry).register(state);
    const bids = TestBed.inject(BidOpener);
    TestBed.inject(ActiveBids).storeBid({ id: '1', module: 'janitorial' });
    await router.go(`member.bids.bid.${tab}`, { emailHistoryId: 'of bid 1' });

    const opened = bids.navToFollowUp('2');
    (await sent(http, '/setActiveReport.php')).flush('true');
    await opened;
    expect(entered).toEqual(['1', '2']);
    expect(router.current.name).toBe('member.bids.bid.followUp');
    expect(router.params['emailHistoryId']).toBeNull();
  },
);
