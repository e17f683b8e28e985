import { TestBed } from '@angular/core/testing';
import { StateRegistry } from '@uirouter/angular';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { ActiveBids } from '../Opening/activeBids';

/** The app with bare bid states. `entered` lists the active bid each time the shell is entered, as "carpet 9". */
export async function startBidApp() {
  const app = await startApp();
  const active = TestBed.inject(ActiveBids);
  const entered: string[] = [];
  const onEnter = () => {
    const trade = active.selectedTrade();
    entered.push(`${trade?.key} ${trade && active.bidIdOf(trade)}`);
  };
  const plain = ['select', 'create', 'create.copy'].map((name) => ({ name: `member.bids.${name}` }));
  const states = [
    { name: 'member.bids' },
    ...plain,
    { name: 'member.combined' },
    { name: 'member.combined.proposal' },
    { name: 'member.bids.bid', onEnter },
    { name: 'member.bids.bid.info' },
    { name: 'member.bids.bid.followUp', params: { emailHistoryId: null } },
    { name: 'member.bids.bid.price', params: { navigateFromModal: null } },
    { name: 'member.bids.bid.price.carpet' },
  ];
  for (const state of states) TestBed.inject(StateRegistry).register(state);

  /** Answers the activation that `work` waits for, and gives its body. */
  async function activating(work: Promise<unknown>, status = 200): Promise<unknown> {
    const request = await sent(app.http, '/setActiveReport.php');
    // Only the status counts.
    request.flush('<b>Notice</b>: Undefined index', { status, statusText: 'Reply' });
    await work;
    return JSON.parse(request.request.body as string);
  }
  return { ...app, active, entered, activating };
}
