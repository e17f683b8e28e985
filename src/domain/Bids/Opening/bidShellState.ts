import type { TransitionOptions } from '@uirouter/angular';
import type { StateName } from '@/wiring/stateName';

export const bidShellState: StateName = 'member.bids.bid';

/** The shell loads its bid only when it is entered, so a move from one bid to another must enter it again. */
export const withNewShell: TransitionOptions = { reload: bidShellState, inherit: false };
